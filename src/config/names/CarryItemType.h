#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class CarryItemType : int
{
#include "config/names/CarryItemType.inc"
};
#undef X
