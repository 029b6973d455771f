#pragma once

#include "config/Names.h"

// The four facings.
enum class Direction : int
{
#define X(value, name, ...) name = value,
#include "config/names/Direction.inc"
#undef X
};
