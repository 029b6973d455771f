#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class SecretPlaceLotType : int
{
#include "config/names/SecretPlaceLotType.inc"
};
#undef X
