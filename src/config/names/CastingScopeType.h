#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class CastingScopeType : int
{
#include "config/names/CastingScopeType.inc"
};
#undef X
