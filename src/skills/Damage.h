#pragma once

#include "model/DamageInfo.h"

#include <vector>

class GameBattler;
class GameSkill;

// How blows and remedies reach their targets. Every hit by a skill goes through here, so that the skills and
// states of all concerned can change it. HP that a skill costs its owner doesn't go through here.

// The damage of one part of a blow after the target's defence, the elements and the roles.
int CalculateFinalDamage(float damage, DamageType damageType, const GameBattler& attacker,
                         const GameBattler& target);
int CalculateFinalDamage(float damage, DamageType damageType, bool isCritical, const GameBattler& attacker,
                         const GameBattler& target);
// Of all parts together.
float CalculateFinalDamage(const std::vector<GameDamage>& damageList, const GameBattler& attacker,
                           const GameBattler& target);

// What defence alone leaves of `damage`: less if the attacker's own `attack` is low.
float AgainstDefence(float damage, float attack, float defence);

struct BatchRules
{
    // Passive skills may add something to it, as they do to normal attacks.
    bool triggerEffect = false;
    bool canCri = true;
    bool ignoreDmgBlock = false;
};

// One stroke of a cast against all these targets, one after the other.
void MakeBatchDamage(GameBattler& attacker, GameSkill& skill, std::vector<GameBattler*> targetList,
                     const std::vector<GameDamage>& damageList, BatchRules rules = {});
// One hit on one target, of damage that CalculateFinalDamage has worked out. Skills and states on both sides
// change it on its way and answer it.
void MakeDamage(GameBattler& caster, GameBattler& target, DamageInfo& damageInfo, GameSkill& currentSkill);

// The points that a remedy of this strength gives a target.
int Recovered(const GameBattler& target, float value);
// These take the remedy's strength, not what Recovered makes of it. The first doesn't heal the fallen.
void MakeHpRecover(GameBattler& caster, GameBattler& target, float value);
void MakeHpRecoverIgnoreDeath(GameBattler& caster, GameBattler& target, float value);
void MakeMpRecover(GameBattler& target, float value);
