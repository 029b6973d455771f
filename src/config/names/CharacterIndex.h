#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class CharacterIndex : int
{
#include "config/names/CharacterIndex.inc"
};
#undef X
