#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class RandomAttrType : int
{
#include "config/names/RandomAttrType.inc"
};
#undef X
