#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class PartyBuffIndex : int
{
#include "config/names/PartyBuffIndex.inc"
};
#undef X
