#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class GameTaskIndex : int
{
#include "config/names/GameTaskIndex.inc"
};
#undef X
