#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class ShieldType : int
{
#include "config/names/ShieldType.inc"
};
#undef X
