#pragma once

#include "config/Names.h"

// What a skill is good for, as the computer player sees it.
enum class SkillEffectType : int
{
#define X(value, name, ...) name = value,
#include "config/names/SkillEffectType.inc"
#undef X
};
