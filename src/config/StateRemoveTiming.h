#pragma once

#include "config/Names.h"

// When the rounds of a state are counted. "NeedStart" spares the round in which it came.
enum class StateRemoveTiming : int
{
#define X(value, name, ...) name = value,
#include "config/names/StateRemoveTiming.inc"
#undef X
};
