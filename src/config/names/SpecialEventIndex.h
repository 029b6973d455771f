#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class SpecialEventIndex : int
{
#include "config/names/SpecialEventIndex.inc"
};
#undef X
