#pragma once

#include "config/Names.h"

// Every number that describes a battle unit. "Base", "Extra" and "Addition" are its own, the flat
// and the relative bonus.
enum class AttributeType : int
{
#define X(value, name, ...) name = value,
#include "config/names/AttributeType.inc"
#undef X
};
