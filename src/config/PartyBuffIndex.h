#pragma once

#include "config/Names.h"

// Luck on the road: better drops, more experience or gold for a while.
enum class PartyBuffIndex : int
{
#define X(value, name, ...) name = value,
#include "config/names/PartyBuffIndex.inc"
#undef X
};
