#pragma once

#include "config/Names.h"

// Boons of a dungeon. Each acts through the state of the same name, 2000 above.
enum class SecretPlaceBuffIndex : int
{
#define X(value, name, ...) name = value,
#include "config/names/SecretPlaceBuffIndex.inc"
#undef X
};
