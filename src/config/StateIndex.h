#pragma once

#include "config/Names.h"

// Every state that a battle unit can be in.
enum class StateIndex : int
{
#define X(value, name, ...) name = value,
#include "config/names/StateIndex.inc"
#undef X
};
