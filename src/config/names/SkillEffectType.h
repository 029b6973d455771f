#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class SkillEffectType : int
{
#include "config/names/SkillEffectType.inc"
};
#undef X
