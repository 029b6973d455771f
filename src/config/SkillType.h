#pragma once

#include "config/Names.h"

// The kind of a skill.
enum class SkillType : int
{
#define X(value, name, ...) name = value,
#include "config/names/SkillType.inc"
#undef X
};
