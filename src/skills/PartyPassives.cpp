#include "foundation/Numbers.h"
#include "skills/Families.h"
#include "skills/Rules.h"

#include <algorithm>

// What companions know by nature, and what their bonds teach them.

static float V1(const GameSkill& skill, const GameBattler&)
{
    return skill.Value1();
}

static float V2(const GameSkill& skill, const GameBattler&)
{
    return skill.Value2();
}

static auto Always(float value)
{
    return [value](const GameSkill&, const GameBattler&)
    {
        return value;
    };
}

static float FineRain(const GameSkill& skill, const GameBattler& owner)
{
    return (skill.Value2() + Value1Of(owner, SkillIndex::沈清雨三)) *
           static_cast<float>(owner.GetMpRecover());
}

static float MorningDew(const GameSkill& skill, const GameBattler& owner)
{
    const float strength = owner.GetSkill(SkillIndex::封玲露二) ? 2 * skill.Value2() : skill.Value2();
    return strength * static_cast<float>(owner.GetHpRecover());
}

static float SwordIntent(const GameBattler& owner)
{
    return static_cast<float>(owner.GetStateCount(StateIndex::剑意) +
                              owner.GetStateCount(StateIndex::剑意释放));
}

static float LostLifeReturns(const GameSkill& skill, const GameBattler& owner)
{
    return static_cast<float>(owner.GetMaxHp() - owner.GetHp()) / skill.Value1() * skill.Value2();
}

// Whoever has marked him with her pendant can't bear to see him hurt.
static void StirHerWhoCares(GameSkill&, Blow& blow)
{
    const GameState* mark = blow.target.GetState(StateIndex::南宫琳的吊坠标记);
    GameBattler* caster = mark && !mark->stateDatas.empty() ? mark->stateDatas.front().caster.Get() : nullptr;
    const GameSkillPtr pendant = caster ? caster->GetSkill(SkillIndex::南宫琳的吊坠) : nullptr;
    if (!pendant)
        return;
    caster->RecoverRp(Truncate(pendant->Value1()));
    caster->AddState(StateIndex::南宫琳的吊坠, {{AttributeType::AtkAddition, pendant->Value2()}});
}

SkillFamily PartyPassives()
{
    using enum SkillIndex;
    using enum AttributeType;
    using Skill = const GameSkill&;
    using Owner = const GameBattler&;
    const auto piercing = [](Skill skill, Owner owner)
    {
        return skill.Value1() + Value1Of(owner, 洛羽三);
    };
    const auto intentPierces = [](Skill skill, Owner owner)
    {
        return std::min(skill.Value1() * SwordIntent(owner), 1.f);
    };
    const auto intentCuts = [](Skill skill, Owner owner)
    {
        return skill.Value2() * SwordIntent(owner);
    };
    const auto windFeedsFire = [](Skill skill, Owner owner)
    {
        return skill.Value1() * static_cast<float>(owner.GetWindStrengthen());
    };
    const auto beyondCertainty = [](Skill, Owner owner)
    {
        return std::max(owner.GetCri() - 1, 0.f);
    };
    const auto desperate = [](Skill skill, Owner owner)
    {
        return owner.GetHpRate() < skill.Value1() ? skill.Value2() : 0;
    };
    const auto unhurried = [](Skill skill, Owner owner)
    {
        return owner.GetAtkSpd() < skill.Value1() ? skill.Value2() : 0;
    };
    return {
        {五灵诀, {.AfterInjuredNotify = StirHerWhoCares}},
        {残月, {.GetExtraAttr = {{CriAddition, Always(1)}, {CriDmgAddition, Always(-0.5f)}}}},
        {飞羽, {.GetExtraAttr = {{IgnoreDefPercent, piercing}}}},
        {细雨, {.GetExtraAttr = {{MagDmgAddition, FineRain}}}},
        {晨露, {.GetExtraAttr = {{AtkExtra, MorningDew}}}},
        {萧凌云三, {.GetExtraAttr = {{CriDmgBase, intentCuts}, {IgnoreDefPercent, intentPierces}}}},
        {顾梦瑶三, {.GetExtraAttr = {{FireStrengthen, windFeedsFire}}}},
        {凛月二, {.GetExtraAttr = {{PhyDmgAddition, beyondCertainty}}}},
        {洛羽一, {.GetExtraAttr = {{PhyDmgAddition, V1}}}},
        {唐果一, {.GetExtraAttr = {{CriDmgBase, desperate}}}},
        {沈清雨二, {.GetExtraAttr = {{MagDmgReduce, V1}}}},
        {封玲露三, {.GetExtraAttr = {{HpRecoverBase, LostLifeReturns}}}},
        {紫夜一, {.GetExtraAttr = {{ThunderStrengthen, V1}}}},
        {苏七七二, {.GetExtraAttr = {{FireResist, V2}, {FireStrengthen, V1}}}},
        {苏七七三, {.GetExtraAttr = {{SkillDmgAddition, unhurried}}}},
    };
}
