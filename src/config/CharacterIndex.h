#pragma once

#include "config/Names.h"

// Everyone who speaks: companions, people of the story, people of the towns. Markers frame each
// place.
enum class CharacterIndex : int
{
#define X(value, name, ...) name = value,
#include "config/names/CharacterIndex.inc"
#undef X
};
