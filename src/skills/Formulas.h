#pragma once

#include "config/names/StateIndex.h"
#include "model/GameBattler.h"
#include "skills/Damage.h"

#include <functional>

// The numbers of skills, written as their descriptions read:
//
//     {磷火刃, {.MakeDamageNotifyStep2 = Raise(V1 * Other(Stacks(State::灼烧)))}}
//
// A formula is about its subject: the attacker in the hooks of a blow, the skill's owner in all others.
// A condition is a formula too, and holds unless it is 0. Working one out allocates nothing, TargetCount
// aside.
namespace formulas
{

using State = StateIndex;

// What a formula is worked out for.
struct Occasion
{
    const GameSkill& skill;
    const GameBattler& subject;
    const GameBattler* other = nullptr; // the target of a blow, or who has fallen
    const GameSkill* used = nullptr;    // the skill that is being cast
    const DamageInfo* hit = nullptr;
};

class Formula
{
public:
    Formula(float constant);
    explicit Formula(std::function<float(const Occasion&)> value_);

    float operator()(const Occasion& occasion) const { return value(occasion); }
    // As a bonus on an attribute, and as a rule of a blow.
    float operator()(const GameSkill& skill, const GameBattler& owner) const;
    float operator()(const GameSkill& skill, const Blow& blow) const;

private:
    std::function<float(const Occasion&)> value;
};

Formula operator+(Formula a, Formula b);
Formula operator-(Formula a, Formula b);
Formula operator*(Formula a, Formula b);
Formula operator/(Formula a, Formula b);
Formula operator-(Formula a);
Formula operator<(Formula a, Formula b);
Formula operator<=(Formula a, Formula b);
Formula operator>(Formula a, Formula b);
Formula operator>=(Formula a, Formula b);
Formula operator&&(Formula a, Formula b);
Formula operator||(Formula a, Formula b);
Formula operator!(Formula a);
Formula If(Formula condition, Formula then, Formula otherwise = 0);
Formula Min(Formula a, Formula b);
Formula Max(Formula a, Formula b);
Formula Floor(Formula a);
// Halves to the even number.
Formula Rounded(Formula a);
// These two draw anew whenever they are asked.
Formula Between(Formula least, Formula most);
Formula Chance(Formula share);

// Of the skill whose hook it is: its values, what it has remembered, and whether it is still unspent.
extern const Formula V1, V2, V3, V4, V5, V6, Remembered, Ready;

// Of the subject. `LostShare` is the share of its life that it lacks, `Moves` are its move points, `Speed`
// is its attack speed.
extern const Formula Attack, Defence, MaxLife, LostLife, HpRate, LostShare, Mana, MaxMana, MpRate, Rage,
    Moves, Speed, Unmoved;
// Any other of its attributes: Its(&GameBattler::GetDamageBlock).
Formula Its(int (IGetAttribute::*attribute)() const);
Formula Its(float (IGetAttribute::*attribute)() const);
Formula Stacks(State state);
Formula Graded(EnemyGrade grade);
Formula OfSex(Sex sex); // false for foes
Formula Knows(SkillIndex index);
// A value of another of its skills; 0 if it hasn't that one.
Formula Learned(SkillIndex index, Formula value = V1);

// The formula worked out for `other`, such as the target of a blow, in place of the subject. There is another
// in the hooks of a blow or a death, and in Expect, Sum, Count and ToAll. Anywhere else, and in Learned, this
// and the distances crash.
Formula Other(Formula formula);
// From the subject to `other`: in steps, and in steps that may also be diagonal.
extern const Formula Distance, AroundDistance;
// Over the subject's friends or enemies, as `whom` says, also those who have just fallen; 0 outside battles.
// In `each` and `condition`, the subject is one of them in turn, and `other` is the former subject.
Formula Sum(TargetType whom, Formula each);
Formula Count(TargetType whom, Formula condition);

// Of the skill that is being cast. An `Art` is whatever isn't a normal attack, medicines too; a `HarmfulArt`
// is meant to hurt. They crash outside the hooks of a cast or a blow, and in Sum, Count, Learned and ToAll.
extern const Formula Art, ActiveArt, HarmfulArt, Ultimate, Cooldown, MpCost, TargetCount;
// Of the hit, in the hooks of a blow. `WithEffects` are normal attacks, and the strokes that count as such.
extern const Formula Critical, WithEffects;

// What a blow is changed by: a formula, or a plain function.
using Rule = std::function<float(const GameSkill&, const Blow&)>;
// Makes a blow stronger by a share of itself; below 0 weaker.
SkillHooks::Hook<Blow&> Raise(Rule share);
// Adds damage of a kind of its own, critical if the blow is. AddStrongest takes the attacker's strongest
// element, and AddPlain is never critical.
SkillHooks::Hook<Blow&> Add(DamageType type, Rule amount);
SkillHooks::Hook<Blow&> AddStrongest(Rule amount);
SkillHooks::Hook<Blow&> AddPlain(DamageType type, Rule amount);

// For GetDamageRate: what the computer player expects of one use. The subject is the caster, who deals all
// these parts so many times, rounded down. Parts of 0 are left out.
struct Part
{
    Formula amount;
    DamageType type = DamageType::Physics;
};
decltype(SkillHooks::GetDamageRate) Expect(std::vector<Part> parts, Formula times = 1);

} // namespace formulas
