#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class TargetSquareType : int
{
#include "config/names/TargetSquareType.inc"
};
#undef X
