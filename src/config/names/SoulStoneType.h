#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class SoulStoneType : int
{
#include "config/names/SoulStoneType.inc"
};
#undef X
