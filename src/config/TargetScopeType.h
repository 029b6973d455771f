#pragma once

#include "config/Names.h"

// Which cells a skill hits around the aimed one.
enum class TargetScopeType : int
{
#define X(value, name, ...) name = value,
#include "config/names/TargetScopeType.inc"
#undef X
};
