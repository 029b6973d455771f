#pragma once

#include "config/Names.h"

// How a battle unit fights. Some roles prevail over others.
enum class BattlerRole : int
{
#define X(value, name, ...) name = value,
#include "config/names/BattlerRole.inc"
#undef X
};
