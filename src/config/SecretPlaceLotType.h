#pragma once

#include "config/Names.h"

// What a lot of a dungeon holds.
enum class SecretPlaceLotType : int
{
#define X(value, name, ...) name = value,
#include "config/names/SecretPlaceLotType.inc"
#undef X
};
