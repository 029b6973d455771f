#pragma once

#include "config/Names.h"

// The scenes of the game.
enum class SceneIndex : int
{
#define X(value, name, ...) name = value,
#include "config/names/SceneIndex.inc"
#undef X
};
