#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class AchievementID : int
{
#include "config/names/AchievementID.inc"
};
#undef X
