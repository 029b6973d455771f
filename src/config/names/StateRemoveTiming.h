#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class StateRemoveTiming : int
{
#include "config/names/StateRemoveTiming.inc"
};
#undef X
