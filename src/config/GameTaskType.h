#pragma once

#include "config/Names.h"

// The kind of a task.
enum class GameTaskType : int
{
#define X(value, name, ...) name = value,
#include "config/names/GameTaskType.inc"
#undef X
};
