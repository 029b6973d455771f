#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class SceneIndex : int
{
#include "config/names/SceneIndex.inc"
};
#undef X
