#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class TargetType : int
{
#include "config/names/TargetType.inc"
};
#undef X
