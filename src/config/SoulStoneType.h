#pragma once

#include "config/Names.h"

// The element of a soul stone.
enum class SoulStoneType : int
{
#define X(value, name, ...) name = value,
#include "config/names/SoulStoneType.inc"
#undef X
};
