#pragma once

#include "config/Names.h"

// The nodes of the star chart.
enum class StarDiskIndex : int
{
#define X(value, name, ...) name = value,
#include "config/names/StarDiskIndex.inc"
#undef X
};
