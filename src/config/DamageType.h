#pragma once

#include "config/Names.h"

// The kind of a damage. Wind to Water are magic with an element.
enum class DamageType : int
{
#define X(value, name, ...) name = value,
#include "config/names/DamageType.inc"
#undef X
};
