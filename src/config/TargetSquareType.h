#pragma once

#include "config/Names.h"

// What the aimed cell must hold.
enum class TargetSquareType : int
{
#define X(value, name, ...) name = value,
#include "config/names/TargetSquareType.inc"
#undef X
};
