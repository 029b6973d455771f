#pragma once

#include "config/Names.h"

// Every place with people in it. The tens digit is its region.
enum class CityIndex : int
{
#define X(value, name, ...) name = value,
#include "config/names/CityIndex.inc"
#undef X
};
