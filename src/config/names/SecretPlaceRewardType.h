#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class SecretPlaceRewardType : int
{
#include "config/names/SecretPlaceRewardType.inc"
};
#undef X
