#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class ShopType : int
{
#include "config/names/ShopType.inc"
};
#undef X
