#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class Direction : int
{
#include "config/names/Direction.inc"
};
#undef X
