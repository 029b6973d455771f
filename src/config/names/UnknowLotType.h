#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class UnknowLotType : int
{
#include "config/names/UnknowLotType.inc"
};
#undef X
