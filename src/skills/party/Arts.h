#pragma once

#include "battle/BattlerAnimator.h"
#include "config/names/SkillIndex.h"
#include "skills/patterns/Patterns.h"

// For the files of this folder, in which the party's performances stand by their weapons.

using enum DamageType;
using enum SkillIndex;
using stage::Routine;
using stage::Vec3;

// The skill's first value, and its second for each attack that the speed grants; at least one. A fraction is
// rounded by chance, anew at each call.
int HitCount(const GameSkill& skill, const GameBattler& caster);
int HitCount(const Cast& cast);
// Such a share of the caster's full life.
float OfLife(const Cast& cast, float share);
// The aim lies higher on the field than the caster.
bool AimsUp(const Cast& cast);
// Each count of wetness adds to the chance; it is halved for a boss.
void FreezeTargets(const Cast& cast, float chance, float perWetness);
// So many counts of poison: `base`, and one for each `attackPerCount` of this attack.
void PoisonTargets(const Cast& cast, float base, float attack, float attackPerCount);
