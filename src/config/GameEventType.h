#pragma once

#include "config/Names.h"

// What stands on the world map. The bands of values, closed by the dividers, decide how it
// behaves.
enum class GameEventType : int
{
#define X(value, name, ...) name = value,
#include "config/names/GameEventType.inc"
#undef X
};
