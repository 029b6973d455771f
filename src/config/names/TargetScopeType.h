#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class TargetScopeType : int
{
#include "config/names/TargetScopeType.inc"
};
#undef X
