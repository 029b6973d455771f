#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class SecretPlaceBuffIndex : int
{
#include "config/names/SecretPlaceBuffIndex.inc"
};
#undef X
