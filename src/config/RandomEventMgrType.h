#pragma once

#include "config/Names.h"

// Areas of the world map by what appears in them.
enum class RandomEventMgrType : int
{
#define X(value, name, ...) name = value,
#include "config/names/RandomEventMgrType.inc"
#undef X
};
