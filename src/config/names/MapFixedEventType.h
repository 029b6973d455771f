#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class MapFixedEventType : int
{
#include "config/names/MapFixedEventType.inc"
};
#undef X
