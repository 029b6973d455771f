#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"
#include "skills/Families.h"
#include "skills/UsualHooks.h"

#include <algorithm>
#include <cmath>

// What the computer player expects of the companions' arts, and what these add to a blow. Their
// performances stand beside this file, by weapon.

using Damages = std::vector<GameDamage>;

// Estimates

static float Attack(const GameBattler& caster)
{
    return static_cast<float>(caster.GetAtk());
}

// One part of each kind, by the skill's first value, its second, and so on.
template <class... Types>
static auto Mixed(Types... types)
{
    return [types...](const GameSkill& skill, const GameBattler& caster, const GameBattler&)
    {
        Damages parts;
        for (const DamageType type : {types...})
            parts.push_back(
                {skill.skillData->valueLists[parts.size()].At(skill.level) * Attack(caster), type});
        return parts;
    };
}

// Two for each attack that the speed grants, and some more.
static auto Flurry(float more, float perValue2 = 0)
{
    return [=](const GameSkill& skill, const GameBattler& caster, const GameBattler&)
    {
        const float count = std::floor(2 * caster.GetAtkSpd() + perValue2 * skill.Value2() + more);
        return Damages(static_cast<std::size_t>(std::max(count, 0.f)), {skill.Value1() * Attack(caster)});
    };
}

static Damages WithLife(const GameSkill& skill, const GameBattler& caster, const GameBattler&)
{
    return {{skill.Value1() * Attack(caster) + skill.Value2() * static_cast<float>(caster.GetMaxHp())}};
}

static Damages WithLostLife(const GameSkill& skill, const GameBattler& caster, const GameBattler&)
{
    const int lost = caster.GetMaxHp() - caster.GetHp();
    return {{skill.Value1() * Attack(caster) + skill.Value2() * static_cast<float>(lost)}};
}

static Damages MarkedStrikes(const GameSkill& skill, const GameBattler& caster, const GameBattler&)
{
    const float strike = skill.Value1() * Attack(caster);
    return {{strike}, {strike * (skill.Value2() + 1)}};
}

static Damages WindAndFire(const GameSkill& skill, const GameBattler& caster, const GameBattler& target)
{
    Damages parts = Mixed(DamageType::Wind, DamageType::Fire)(skill, caster, target);
    if (target.GetStateCount(StateIndex::灼烧) < 1)
        parts.pop_back();
    return parts;
}

// Blows

// Wind arts deal extra fire damage to targets that burn.
static float FannedFlames(const GameSkill& skill, const Blow& blow)
{
    const int flames = blow.target.GetStateCount(StateIndex::灼烧);
    if (&skill != &blow.currentSkill || flames < 1)
        return 0;
    const GameSkillPtr fan = blow.attacker.GetSkill(SkillIndex::顾梦瑶一);
    const float rate = fan ? fan->Value1() * skill.Value2() * static_cast<float>(flames) : skill.Value2();
    return rate * Attack(blow.attacker);
}

static float MoonMark(const GameSkill& skill, const Blow& blow)
{
    return blow.target.GetState(StateIndex::月痕) ? skill.Value2() : 0;
}

SkillFamily PartySkills()
{
    using enum SkillIndex;
    using enum DamageType;
    const SkillHooks axeOfFire{.GetDamageRate = Mixed(Physics, Fire)};
    const SkillHooks windOnFire{.GetDamageRate = WindAndFire,
                                .MakeDamageNotifyStep1 = Add(Fire, FannedFlames)};
    return {
        {迅灵斩, {.GetDamageRate = Flurry(1)}},
        {五灵剑阵, {.GetDamageRate = Flurry(1, 2)}},
        {狂风术, windOnFire},
        {风卷残云, windOnFire},
        {孤月斩, {.GetDamageRate = MarkedStrikes, .MakeDamageNotifyStep2 = Raise(MoonMark)}},
        {月舞, {.GetDamageRate = Flurry(2)}},
        {烈斧斩, axeOfFire},
        {天崩地裂, axeOfFire},
        {苍龙坠, {.GetDamageRate = Mixed(Physics, Thunder)}},
        {箭雨, {.GetDamageRate = Flurry(1)}},
        {天羽疾风矢, {.GetDamageRate = Flurry(1)}},
        {狮吼功, {.GetDamageRate = WithLife}},
        {天雷咒, {.GetDamageRate = Mixed(Thunder)}},
        {血斧斩, {.GetDamageRate = WithLife}},
        {轮回斩, {.GetDamageRate = WithLostLife}},
        {烈斧斩_敌人, axeOfFire},
        {天崩地裂_敌人, axeOfFire},
    };
}
