#include "Random.h"
#include "battle/BattleField.h"
#include "config/names/StateIndex.h"
#include "foundation/Numbers.h"
#include "skills/UsualHooks.h"
#include "skills/enemies/FoeArts.h"

#include <algorithm>

// What the foes' active skills do beside their performances.

// Estimates. The computer player takes a skill without one for a plain blow of V1 times the attack.

static SkillHooks Reckoned(std::vector<DamageType> types)
{
    const auto estimate =
        [harm = Harm{std::move(types)}](const GameSkill& skill, const GameBattler& caster, const GameBattler&)
    {
        return harm.Parts(skill, static_cast<float>(caster.GetAtk()));
    };
    return {.GetDamageRate = estimate};
}

static Damages TwoStrokes(const GameSkill& skill, const GameBattler& caster, const GameBattler&)
{
    return Damages(2, {skill.Value1() * static_cast<float>(caster.GetAtk())});
}

static Damages ManyArrows(const GameSkill& skill, const GameBattler& caster, const GameBattler&)
{
    return Damages(static_cast<std::size_t>(Round(skill.Value1())),
                   {skill.Value2() * static_cast<float>(caster.GetAtk())});
}

static Damages WithItsWeight(const GameSkill& skill, const GameBattler& caster, const GameBattler&)
{
    return {{skill.Value1() * static_cast<float>(caster.GetAtk()) +
             skill.Value2() * static_cast<float>(caster.GetMaxHp())}};
}

// Blows

static float PawOnTheStunned(const GameSkill& skill, const Blow& blow)
{
    return blow.currentSkill.index == skill.index && blow.target.GetState(StateIndex::眩晕) ? skill.Value2()
                                                                                            : 0;
}

static void PawStuns(GameSkill& skill, Blow& blow)
{
    if (blow.currentSkill.index == skill.index && blow.target.IsAlive() &&
        stage::Random::Float() < skill.Value3())
        blow.target.AddState(StateIndex::眩晕);
}

// Holds for every hit of the archer, whichever skill it is dealt with.
static float OnTheNearest(const GameSkill& skill, const Blow& blow)
{
    const auto nearer = [&](const GameBattler* other)
    {
        return BattleField::GetBattlerDistanceInTilemap(blow.attacker, *other) <
               BattleField::GetBattlerDistanceInTilemap(blow.attacker, blow.target);
    };
    const Cast* cast = blow.GetCast();
    return cast && std::ranges::any_of(cast->Targets(), nearer) ? 0 : skill.Value2();
}

SkillFamily FoeSkills()
{
    return {
        {二连击, {.GetDamageRate = TwoStrokes}},
        {鼠妖_二连击, {.GetDamageRate = TwoStrokes}},
        {鼠妖_乱射1, {.GetDamageRate = ManyArrows}},
        {鼠妖_乱射2, {.GetDamageRate = ManyArrows}},
        {狮吼功_武僧, {.GetDamageRate = WithItsWeight}},
        {狮吼功_武僧魔, {.GetDamageRate = WithItsWeight}},
        {狮吼功_试炼, {.GetDamageRate = WithItsWeight}},
        {跳劈火, Reckoned({Physics, Fire})},
        {狂风爪击, Reckoned({Physics, Wind})},
        {烈焰爪击, Reckoned({Physics, Fire})},
        {雷霆爪击, Reckoned({Physics, Thunder})},
        {寒霜爪击, Reckoned({Physics, Ice})},
        {寒冰震击, Reckoned({Ice})},
        {蝎尾毒刺, Reckoned({Poison})},
        {蝎王毒刺, Reckoned({Poison})},
        {赤炎刺击, Reckoned({Fire})},
        {赤焰风暴, Reckoned({Fire})},
        {教徒_落雷, Reckoned({Thunder})},
        {教徒_落雷2, Reckoned({Thunder})},
        {天雷咒_法僧, Reckoned({Thunder})},
        {教徒_狂风, Reckoned({Wind})},

        {熊_猛拍, {.MakeDamageNotifyStep2 = Raise(PawOnTheStunned)}},
        {熊王_猛拍, {.MakeDamageNotifyStep2 = Raise(PawOnTheStunned), .AfterMakeDamageNotify = PawStuns}},
        {穿刺射击_试炼, {.MakeDamageNotifyStep2 = Raise(OnTheNearest)}},
    };
}
