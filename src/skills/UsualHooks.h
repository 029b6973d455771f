#pragma once

#include "model/GameBattler.h"
#include "skills/Damage.h"

// The hooks that most skills are made of. A rule is a function of the skill and the blow, and 0
// where its condition doesn't hold:
//
//     {SkillIndex::好战, {.MakeDamageNotifyStep2 = Raise(LostShare / V1 * V2)}}

// Makes a blow stronger by a share of itself; below 0 weaker.
template <class Share>
SkillHooks::Hook<Blow&> Raise(Share share)
{
    return [share](GameSkill& skill, Blow& blow)
    {
        blow.damageInfo.damage *= 1 + share(skill, blow);
    };
}

// Adds damage of a kind of its own, critical if the blow is.
template <class Amount>
SkillHooks::Hook<Blow&> Add(DamageType type, Amount amount)
{
    return [type, amount](GameSkill& skill, Blow& blow)
    {
        const auto& [currentSkill, attacker, target, hit] = blow;
        if (const float added = amount(skill, blow); added != 0)
            hit.damage +=
                static_cast<float>(CalculateFinalDamage(added, type, hit.isCritical, attacker, target));
    };
}

// The first value of another skill, by which it strengthens this one; 0 for who hasn't learned it.
inline float Value1Of(const GameBattler& owner, SkillIndex index)
{
    const GameSkillPtr skill = owner.GetSkill(index);
    return skill ? skill->Value1() : 0;
}
