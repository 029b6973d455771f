#pragma once

#include "config/Names.h"

// Every skill: of the party, of its foes, of their equipment, and what a consumable does when
// used.
enum class SkillIndex : int
{
#define X(value, name, ...) name = value,
#include "config/names/SkillIndex.inc"
#undef X
};
