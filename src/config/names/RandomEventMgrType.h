#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class RandomEventMgrType : int
{
#include "config/names/RandomEventMgrType.inc"
};
#undef X
