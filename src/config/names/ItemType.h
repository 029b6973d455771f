#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class ItemType : int
{
#include "config/names/ItemType.inc"
};
#undef X
