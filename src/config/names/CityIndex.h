#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class CityIndex : int
{
#include "config/names/CityIndex.inc"
};
#undef X
