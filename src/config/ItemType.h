#pragma once

#include "config/Names.h"

// The category of an item. 钱财 to 玩物 are gifts.
enum class ItemType : int
{
#define X(value, name, ...) name = value,
#include "config/names/ItemType.inc"
#undef X
};
