#pragma once

#include "config/Names.h"

// Every dungeon, and the rifts from 3000 on, whose values are those of their map events.
enum class SecretPlaceIndex : int
{
#define X(value, name, ...) name = value,
#include "config/names/SecretPlaceIndex.inc"
#undef X
};
