#pragma once

#include "config/Names.h"

// The battle maps that have rules of their own.
enum class BattleGridIndex : int
{
#define X(value, name, ...) name = value,
#include "config/names/BattleGridIndex.inc"
#undef X
};
