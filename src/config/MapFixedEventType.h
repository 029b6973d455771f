#pragma once

#include "config/Names.h"

// Chests, foes, vortexes and crops that have a fixed place on the world map.
enum class MapFixedEventType : int
{
#define X(value, name, ...) name = value,
#include "config/names/MapFixedEventType.inc"
#undef X
};
