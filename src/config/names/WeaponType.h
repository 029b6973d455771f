#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class WeaponType : int
{
#include "config/names/WeaponType.inc"
};
#undef X
