#pragma once

#include "config/Names.h"

// The pools that the random attributes of items are drawn from.
enum class RandomAttrType : int
{
#define X(value, name, ...) name = value,
#include "config/names/RandomAttrType.inc"
#undef X
};
