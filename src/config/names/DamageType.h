#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class DamageType : int
{
#include "config/names/DamageType.inc"
};
#undef X
