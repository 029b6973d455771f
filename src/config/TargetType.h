#pragma once

#include "config/Names.h"

// Whom a skill affects, seen from its caster.
enum class TargetType : int
{
#define X(value, name, ...) name = value,
#include "config/names/TargetType.inc"
#undef X
};
