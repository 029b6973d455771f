#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class SuitType : int
{
#include "config/names/SuitType.inc"
};
#undef X
