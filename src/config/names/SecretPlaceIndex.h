#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class SecretPlaceIndex : int
{
#include "config/names/SecretPlaceIndex.inc"
};
#undef X
