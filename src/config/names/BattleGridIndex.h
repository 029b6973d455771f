#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class BattleGridIndex : int
{
#include "config/names/BattleGridIndex.inc"
};
#undef X
