#pragma once

#include "config/Names.h"

// Lists of items that chests, shops, rewards and fallen foes draw from. Their members are in the
// table "pools".
enum class ItemPool : int
{
#define X(value, name, ...) name = value,
#include "config/names/ItemPool.inc"
#undef X
};
