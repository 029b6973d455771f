#pragma once

#include "config/Names.h"

// Sets of equipment.
enum class SuitType : int
{
#define X(value, name, ...) name = value,
#include "config/names/SuitType.inc"
#undef X
};
