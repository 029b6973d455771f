#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class GameEventType : int
{
#include "config/names/GameEventType.inc"
};
#undef X
