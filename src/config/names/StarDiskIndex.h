#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class StarDiskIndex : int
{
#include "config/names/StarDiskIndex.inc"
};
#undef X
