#include "skills/Formulas.h"

#include "Random.h"
#include "battle/BattleField.h"
#include "config/names/SkillType.h"
#include "foundation/Numbers.h"
#include "model/GameActor.h"
#include "model/GameEnemy.h"
#include "skills/Cast.h"

#include <algorithm>
#include <cmath>

namespace formulas
{

using At = const Occasion&;

// Makes a formula of a function that returns a number of any type, or a bool.
template <class Value>
static Formula Made(Value value)
{
    return Formula([value = std::move(value)](At at) { return static_cast<float>(value(at)); });
}

Formula::Formula(float constant) : value([constant](At) { return constant; }) {}

Formula::Formula(std::function<float(const Occasion&)> value_) : value(std::move(value_)) {}

float Formula::operator()(const GameSkill& skill, const GameBattler& owner) const
{
    return value({skill, owner});
}

float Formula::operator()(const GameSkill& skill, const Blow& blow) const
{
    return value({skill, blow.attacker, &blow.target, &blow.currentSkill, &blow.damageInfo});
}

// Arithmetic

template <class Operation>
static Formula Joined(Formula a, Formula b, Operation operation)
{
    return Made([a = std::move(a), b = std::move(b), operation](At at) { return operation(a(at), b(at)); });
}

Formula operator+(Formula a, Formula b)
{
    return Joined(a, b, std::plus());
}

Formula operator-(Formula a, Formula b)
{
    return Joined(a, b, std::minus());
}

Formula operator*(Formula a, Formula b)
{
    return Joined(a, b, std::multiplies());
}

Formula operator/(Formula a, Formula b)
{
    return Joined(a, b, std::divides());
}

Formula operator-(Formula a)
{
    return 0 - a;
}

Formula operator<(Formula a, Formula b)
{
    return Joined(a, b, std::less());
}

Formula operator<=(Formula a, Formula b)
{
    return Joined(a, b, std::less_equal());
}

Formula operator>(Formula a, Formula b)
{
    return b < a;
}

Formula operator>=(Formula a, Formula b)
{
    return b <= a;
}

Formula operator&&(Formula a, Formula b)
{
    return If(a, b);
}

Formula operator||(Formula a, Formula b)
{
    return If(a, 1, b);
}

Formula operator!(Formula a)
{
    return If(a, 0, 1);
}

Formula If(Formula condition, Formula then, Formula otherwise)
{
    return Made([=](At at) { return condition(at) != 0 ? then(at) : otherwise(at); });
}

Formula Min(Formula a, Formula b)
{
    return Joined(a, b, [](float x, float y) { return std::min(x, y); });
}

Formula Max(Formula a, Formula b)
{
    return Joined(a, b, [](float x, float y) { return std::max(x, y); });
}

Formula Floor(Formula a)
{
    return Made([=](At at) { return std::floor(a(at)); });
}

Formula Rounded(Formula a)
{
    return Made([=](At at) { return Round(a(at)); });
}

Formula Between(Formula least, Formula most)
{
    return Joined(least, most, [](float from, float to) { return stage::Random::Float(from, to); });
}

Formula Chance(Formula share)
{
    return Between(0, 1) < share;
}

// The skill whose hook it is

const Formula V1 = Made([](At at) { return at.skill.Value1(); });
const Formula V2 = Made([](At at) { return at.skill.Value2(); });
const Formula V3 = Made([](At at) { return at.skill.Value3(); });
const Formula V4 = Made([](At at) { return at.skill.Value4(); });
const Formula V5 = Made([](At at) { return at.skill.Value5(); });
const Formula V6 = Made([](At at) { return at.skill.Value6(); });
const Formula Remembered = Made([](At at) { return at.skill.tempValue; });
const Formula Ready = Made([](At at) { return at.skill.currentCD < 1; });

// The subject

Formula Its(int (IGetAttribute::*attribute)() const)
{
    return Made([attribute](At at) { return (at.subject.*attribute)(); });
}

Formula Its(float (IGetAttribute::*attribute)() const)
{
    return Made([attribute](At at) { return (at.subject.*attribute)(); });
}

const Formula Attack = Its(&GameBattler::GetAtk);
const Formula Defence = Its(&GameBattler::GetDef);
const Formula MaxLife = Its(&GameBattler::GetMaxHp);
const Formula LostLife = Made([](At at) { return at.subject.GetMaxHp() - at.subject.GetHp(); });
const Formula HpRate = Made([](At at) { return at.subject.GetHpRate(); });
const Formula LostShare = 1 - HpRate;
const Formula Mana = Made([](At at) { return at.subject.GetMp(); });
const Formula MaxMana = Its(&GameBattler::GetMaxMp);
const Formula MpRate = Made([](At at) { return at.subject.GetMpRate(); });
const Formula Rage = Made([](At at) { return at.subject.GetRp(); });
const Formula Moves = Its(&GameBattler::GetMovePoint);
const Formula Speed = Its(&GameBattler::GetAtkSpd);
const Formula Unmoved = Made([](At at) { return at.subject.IsOnRoundStartPos(); });

Formula Stacks(State state)
{
    return Made([state](At at) { return at.subject.GetStateCount(state); });
}

Formula Graded(EnemyGrade grade)
{
    return Made(
        [grade](At at)
        {
            const auto* enemy = dynamic_cast<const GameEnemy*>(&at.subject);
            return enemy && enemy->enemyData().grade == grade;
        });
}

Formula OfSex(Sex sex)
{
    return Made(
        [sex](At at)
        {
            const auto* actor = dynamic_cast<const GameActor*>(&at.subject);
            return actor && actor->sex() == sex;
        });
}

Formula Knows(SkillIndex index)
{
    return Learned(index, 1);
}

Formula Learned(SkillIndex index, Formula value)
{
    return Made(
        [=](At at)
        {
            const GameSkillPtr skill = at.subject.GetSkill(index);
            return skill ? value(*skill, at.subject) : 0;
        });
}

// The others

Formula Other(Formula formula)
{
    return Made([=](At at) { return formula({at.skill, *at.other, &at.subject, at.used, at.hit}); });
}

const Formula Distance =
    Made([](At at) { return BattleField::GetBattlerDistanceInTilemap(at.subject, *at.other); });
const Formula AroundDistance =
    Made([](At at) { return BattleField::GetBattlerAroundDistanceInTilemap(at.subject, *at.other); });

Formula Sum(TargetType whom, Formula each)
{
    return Made(
        [=](At at)
        {
            float sum = 0;
            BattleField::EachAlive(at.subject, whom, [&](const GameBattler& battler)
                                   { sum += each({at.skill, battler, &at.subject}); });
            return sum;
        });
}

Formula Count(TargetType whom, Formula condition)
{
    return Sum(whom, If(condition, 1));
}

// The cast and the hit

const Formula Art = Made([](At at) { return !at.used->IsAttack(); });
const Formula ActiveArt = Art && Made([](At at) { return at.used->skillData->isActive; });
const Formula HarmfulArt =
    Art && Made([](At at) { return at.used->skillData->effectType == SkillEffectType::Attack; });
const Formula Ultimate = Made([](At at) { return at.used->skillData->skillType() == SkillType::绝招; });
const Formula Cooldown = Made([](At at) { return at.used->CD(); });
const Formula MpCost = Made([](At at) { return at.used->GetMpCost(at.subject); });
const Formula TargetCount = Made([](At at) { return at.used->cast ? at.used->cast->Targets().size() : 1; });
const Formula Critical = Made([](At at) { return at.hit->isCritical; });
const Formula WithEffects = Made([](At at) { return at.hit->triggerEffect; });

SkillHooks::Hook<Blow&> Raise(Rule share)
{
    return [=](GameSkill& skill, Blow& blow)
    {
        blow.damageInfo.damage *= 1 + share(skill, blow);
    };
}

static void AddPart(Blow& blow, GameDamage part, bool isCritical)
{
    blow.damageInfo.damage += static_cast<float>(
        CalculateFinalDamage(part.value, part.type, isCritical, blow.attacker, blow.target));
}

SkillHooks::Hook<Blow&> Add(DamageType type, Rule amount)
{
    return [=](GameSkill& skill, Blow& blow)
    {
        if (const float added = amount(skill, blow); added != 0)
            AddPart(blow, {added, type}, blow.damageInfo.isCritical);
    };
}

static DamageType StrongestElement(const GameBattler& battler)
{
    return static_cast<DamageType>(static_cast<int>(DamageType::Wind) + battler.GetMaxStrengthenIndex());
}

SkillHooks::Hook<Blow&> AddStrongest(Rule amount)
{
    return [=](GameSkill& skill, Blow& blow)
    {
        if (const float added = amount(skill, blow); added != 0)
            AddPart(blow, {added, StrongestElement(blow.attacker)}, blow.damageInfo.isCritical);
    };
}

SkillHooks::Hook<Blow&> AddPlain(DamageType type, Rule amount)
{
    return [=](GameSkill& skill, Blow& blow)
    {
        if (const float added = amount(skill, blow); added != 0)
            AddPart(blow, {added, type}, false);
    };
}

decltype(SkillHooks::GetDamageRate) Expect(std::vector<Part> parts, Formula times)
{
    return [=](const GameSkill& skill, const GameBattler& caster, const GameBattler& target)
    {
        const Occasion at{skill, caster, &target};
        std::vector<GameDamage> once, all;
        for (const Part& part : parts)
            if (const float amount = part.amount(at); amount != 0)
                once.push_back({amount, part.type});
        for (int turn = Truncate(times(at)); turn > 0; turn--)
            all.insert(all.end(), once.begin(), once.end());
        return all;
    };
}

} // namespace formulas
