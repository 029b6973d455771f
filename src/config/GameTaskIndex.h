#pragma once

#include "config/Names.h"

// Every task. The range of the value is its kind; an errand is named by its client, "_" and what
// is asked.
enum class GameTaskIndex : int
{
#define X(value, name, ...) name = value,
#include "config/names/GameTaskIndex.inc"
#undef X
};
