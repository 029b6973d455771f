#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class StateIndex : int
{
#include "config/names/StateIndex.inc"
};
#undef X
