#pragma once

#include "config/Names.h"

// What the reward lot of a dungeon gives.
enum class SecretPlaceRewardType : int
{
#define X(value, name, ...) name = value,
#include "config/names/SecretPlaceRewardType.inc"
#undef X
};
