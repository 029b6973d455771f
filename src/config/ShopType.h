#pragma once

#include "config/Names.h"

// The shops of a city.
enum class ShopType : int
{
#define X(value, name, ...) name = value,
#include "config/names/ShopType.inc"
#undef X
};
