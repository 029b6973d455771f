#pragma once

#include "config/Names.h"

// What a person of some region may carry about.
enum class CarryItemType : int
{
#define X(value, name, ...) name = value,
#include "config/names/CarryItemType.inc"
#undef X
};
