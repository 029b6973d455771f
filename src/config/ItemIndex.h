#pragma once

#include "config/Names.h"

// Every kind of item, and the three rewards that are counted and never carried: 金钱, 声望, 星石.
enum class ItemIndex : int
{
#define X(value, name, ...) name = value,
#include "config/names/ItemIndex.inc"
#undef X
};
