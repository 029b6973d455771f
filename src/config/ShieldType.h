#pragma once

#include "config/Names.h"

// What a shield absorbs: points of damage, or whole hits.
enum class ShieldType : int
{
#define X(value, name, ...) name = value,
#include "config/names/ShieldType.inc"
#undef X
};
