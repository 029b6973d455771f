#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class SkillIndex : int
{
#include "config/names/SkillIndex.inc"
};
#undef X
