#include "Random.h"
#include "battle/BattleField.h"
#include "config/names/StateIndex.h"
#include "skills/Formulas.h"
#include "skills/enemies/FoeArts.h"

#include <algorithm>

// What the foes' active skills do beside their performances.

using namespace formulas;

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
    // The computer player takes a skill without an estimate for a plain blow of V1 times the attack.
    const SkillHooks twice{.GetDamageRate = Expect({{V1 * Attack}}, 2)};
    const SkillHooks manyArrows{.GetDamageRate = Expect({{V2 * Attack}}, Rounded(V1))};
    const SkillHooks withItsWeight{.GetDamageRate = Expect({{V1 * Attack + V2 * MaxLife}})};
    const auto ofElement = [](DamageType type) -> SkillHooks
    {
        return {.GetDamageRate = Expect({{V1 * Attack, type}})};
    };
    const auto withElement = [](DamageType type) -> SkillHooks
    {
        return {.GetDamageRate = Expect({{V1 * Attack}, {V2 * Attack, type}})};
    };
    return {
        {二连击, twice},
        {鼠妖_二连击, twice},
        {鼠妖_乱射1, manyArrows},
        {鼠妖_乱射2, manyArrows},
        {狮吼功_武僧, withItsWeight},
        {狮吼功_武僧魔, withItsWeight},
        {狮吼功_试炼, withItsWeight},
        {跳劈火, withElement(Fire)},
        {狂风爪击, withElement(Wind)},
        {烈焰爪击, withElement(Fire)},
        {雷霆爪击, withElement(Thunder)},
        {寒霜爪击, withElement(Ice)},
        {寒冰震击, ofElement(Ice)},
        {蝎尾毒刺, ofElement(Poison)},
        {蝎王毒刺, ofElement(Poison)},
        {赤炎刺击, ofElement(Fire)},
        {赤焰风暴, ofElement(Fire)},
        {教徒_落雷, ofElement(Thunder)},
        {教徒_落雷2, ofElement(Thunder)},
        {天雷咒_法僧, ofElement(Thunder)},
        {教徒_狂风, ofElement(Wind)},

        {熊_猛拍, {.MakeDamageNotifyStep2 = Raise(PawOnTheStunned)}},
        {熊王_猛拍, {.MakeDamageNotifyStep2 = Raise(PawOnTheStunned), .AfterMakeDamageNotify = PawStuns}},
        {穿刺射击_试炼, {.MakeDamageNotifyStep2 = Raise(OnTheNearest)}},
    };
}
