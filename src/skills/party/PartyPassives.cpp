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

static float Piercing(const GameSkill& skill, const GameBattler& owner)
{
    return skill.Value1() + Value1Of(owner, SkillIndex::洛羽三);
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

static float IntentPierces(const GameSkill& skill, const GameBattler& owner)
{
    return std::min(skill.Value1() * SwordIntent(owner), 1.f);
}

static float IntentCuts(const GameSkill& skill, const GameBattler& owner)
{
    return skill.Value2() * SwordIntent(owner);
}

static float WindFeedsFire(const GameSkill& skill, const GameBattler& owner)
{
    return skill.Value1() * static_cast<float>(owner.GetWindStrengthen());
}

static float BeyondCertainty(const GameSkill&, const GameBattler& owner)
{
    return std::max(owner.GetCri() - 1, 0.f);
}

static float Desperate(const GameSkill& skill, const GameBattler& owner)
{
    return owner.GetHpRate() < skill.Value1() ? skill.Value2() : 0;
}

static float Unhurried(const GameSkill& skill, const GameBattler& owner)
{
    return owner.GetAtkSpd() < skill.Value1() ? skill.Value2() : 0;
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
    return {
        {五灵诀, {.AfterInjuredNotify = StirHerWhoCares}},
        {残月, {.GetExtraAttr = {{CriAddition, Always(1)}, {CriDmgAddition, Always(-0.5f)}}}},
        {飞羽, {.GetExtraAttr = {{IgnoreDefPercent, Piercing}}}},
        {细雨, {.GetExtraAttr = {{MagDmgAddition, FineRain}}}},
        {晨露, {.GetExtraAttr = {{AtkExtra, MorningDew}}}},
        {萧凌云三, {.GetExtraAttr = {{CriDmgBase, IntentCuts}, {IgnoreDefPercent, IntentPierces}}}},
        {顾梦瑶三, {.GetExtraAttr = {{FireStrengthen, WindFeedsFire}}}},
        {凛月二, {.GetExtraAttr = {{PhyDmgAddition, BeyondCertainty}}}},
        {洛羽一, {.GetExtraAttr = {{PhyDmgAddition, V1}}}},
        {唐果一, {.GetExtraAttr = {{CriDmgBase, Desperate}}}},
        {沈清雨二, {.GetExtraAttr = {{MagDmgReduce, V1}}}},
        {封玲露三, {.GetExtraAttr = {{HpRecoverBase, LostLifeReturns}}}},
        {紫夜一, {.GetExtraAttr = {{ThunderStrengthen, V1}}}},
        {苏七七二, {.GetExtraAttr = {{FireResist, V2}, {FireStrengthen, V1}}}},
        {苏七七三, {.GetExtraAttr = {{SkillDmgAddition, Unhurried}}}},
    };
}
