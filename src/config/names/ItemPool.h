#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class ItemPool : int
{
#include "config/names/ItemPool.inc"
};
#undef X
