#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class SkillType : int
{
#include "config/names/SkillType.inc"
};
#undef X
