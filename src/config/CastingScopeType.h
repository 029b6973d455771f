#pragma once

#include "config/Names.h"

// Where a skill can be aimed from its caster.
enum class CastingScopeType : int
{
#define X(value, name, ...) name = value,
#include "config/names/CastingScopeType.inc"
#undef X
};
