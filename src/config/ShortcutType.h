#pragma once

#include "config/Names.h"

// What the player can do with a key.
enum class ShortcutType : int
{
#define X(value, name, ...) name = value,
#include "config/names/ShortcutType.inc"
#undef X
};
