#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class GameTaskType : int
{
#include "config/names/GameTaskType.inc"
};
#undef X
