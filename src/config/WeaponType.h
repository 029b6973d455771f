#pragma once

#include "config/Names.h"

// The kind of a weapon. A party member wields only some of them.
enum class WeaponType : int
{
#define X(value, name, ...) name = value,
#include "config/names/WeaponType.inc"
#undef X
};
