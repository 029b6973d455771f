#pragma once

#include "config/Names.h"

// Story events with a fixed place on the world map.
enum class SpecialEventIndex : int
{
#define X(value, name, ...) name = value,
#include "config/names/SpecialEventIndex.inc"
#undef X
};
