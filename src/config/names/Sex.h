#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class Sex : int
{
#include "config/names/Sex.inc"
};
#undef X
