#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class BattlerRole : int
{
#include "config/names/BattlerRole.inc"
};
#undef X
