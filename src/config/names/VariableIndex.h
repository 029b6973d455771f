#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class VariableIndex : int
{
#include "config/names/VariableIndex.inc"
};
#undef X
