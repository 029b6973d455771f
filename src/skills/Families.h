#pragma once

#include "config/Names.h"
#include "skills/SkillHooks.h"

#include <map>

// What each skill does, by families. SkillConfig puts it beside the facts of the tables; a skill
// that isn't here has its facts only.
using SkillFamily = std::map<SkillIndex, SkillHooks>;

SkillFamily NormalAttacks();
SkillFamily PartySkills();
SkillFamily PartyPassives();
