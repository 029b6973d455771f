#pragma once

#include "config/Names.h"

// Achievements. They are unlocked by name: "洛羽入队", "击败熊王".
enum class AchievementID : int
{
#define X(value, name, ...) name = value,
#include "config/names/AchievementID.inc"
#undef X
};
