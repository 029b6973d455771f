#pragma once

#include "skills/Formulas.h"

#include <vector>

// What passive skills do, beside changing numbers. A deed fits every hook that returns nothing, except
// BattlerWillInjuredNotify. In the hooks of a blow it is done to the attacker, also when the owner is struck;
// in all others to the owner:
//
//     {破阵戟, {.KillNotify = Gain(State::破阵戟, {{DmgAddition, V1}})}}
namespace formulas
{

// An Occasion whose skill and units can be changed.
struct Event
{
    GameSkill& skill;
    GameBattler& subject;
    GameBattler* other = nullptr;
    GameSkill* used = nullptr;
    const DamageInfo* hit = nullptr;

    operator Occasion() const { return {skill, subject, other, used, hit}; }
};

class Deed
{
public:
    explicit Deed(std::function<void(const Event&)> act_);

    void operator()(const Event& event) const { act(event); }
    // As a hook: of the battle and its rounds, of a blow, of a death, of a cast, of a stroke.
    void operator()(GameSkill& skill, GameBattler& owner) const;
    void operator()(GameSkill& skill, Blow& blow) const;
    void operator()(GameSkill& skill, GameBattler& owner, GameBattler& fallen) const;
    void operator()(GameSkill& skill, GameSkill& used, GameBattler& owner) const;
    void operator()(GameSkill& skill, GameSkill& used, GameBattler& owner,
                    const std::vector<GameBattler*>&) const;

    Deed Then(Deed next) const;

private:
    std::function<void(const Event&)> act;
};

Deed When(Formula condition, Deed deed);
Deed Either(Formula condition, Deed then, Deed otherwise);
// In `deed`, the subject and `other` change places.
Deed ToOther(Deed deed);
// To each unit of this kind that has life left and meets the condition. In `condition` and `deed`, the
// subject is that unit, and `other` is the former subject.
Deed ToAll(TargetType whom, Formula condition, Deed deed);

struct Entry
{
    AttributeType type;
    Formula value;
};

// Stacks of a state, each with these bonuses; none if the count is below 1.
Deed Gain(State state, std::vector<Entry> entries = {}, Formula count = 1);
// One stack that lasts so many rounds, whatever its kind says.
Deed GainFor(Formula rounds, State state, std::vector<Entry> entries = {});
// One stack that carries a value in place of bonuses.
Deed Mark(State state, Formula value);
// So many stacks for the target of a blow.
Deed Inflict(State state, Formula count = 1);
Deed Lose(State state);
Deed Lose(State state, Formula count);
// For BattlerStartNotify: each call adds an aura that stays until the battle ends. 神光甲 makes every aura of
// its wearer wider and stronger.
Deed Aura(State state, Formula scope, TargetType whom, std::vector<Entry> entries);

Deed Heal(Formula amount);
Deed GainRage(Formula amount);
Deed Remember(Formula value);
// After Spend the skill isn't Ready until the cooldowns next fall, after SpendForGood until the battle ends.
extern const Deed Spend, SpendForGood;

// Two things in one hook of a blow.
SkillHooks::Hook<Blow&> InTurn(SkillHooks::Hook<Blow&> first, SkillHooks::Hook<Blow&> second);
// Runs `step` as MakeDamageNotifyStep1 for all hits of the round's first stroke that meets the condition.
SkillHooks OnceARound(SkillHooks::Hook<Blow&> step, Formula condition = 1);

// The opponents of `owner` in the square around a cell, those who have just fallen too.
std::vector<GameBattler*> FoesAround(const GameBattler& owner, GridPos centre, int reach = 1);

} // namespace formulas
