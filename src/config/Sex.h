#pragma once

#include "config/Names.h"

enum class Sex : int
{
#define X(value, name, ...) name = value,
#include "config/names/Sex.inc"
#undef X
};
