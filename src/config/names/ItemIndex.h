#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class ItemIndex : int
{
#include "config/names/ItemIndex.inc"
};
#undef X
