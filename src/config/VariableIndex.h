#pragma once

#include "config/Names.h"

// The variables that remember how far each story has come.
enum class VariableIndex : int
{
#define X(value, name, ...) name = value,
#include "config/names/VariableIndex.inc"
#undef X
};
