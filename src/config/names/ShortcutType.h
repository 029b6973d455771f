#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class ShortcutType : int
{
#include "config/names/ShortcutType.inc"
};
#undef X
