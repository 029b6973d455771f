#include "battle/BattleField.h"
#include "config/names/SkillIndex.h"
#include "foundation/Numbers.h"
#include "skills/Families.h"
#include "skills/equipment/Gear.h"
#include "state/PartyPurse.h"

// What the pieces of the second tier teach.

using namespace formulas;

// The price in life can kill the wielder.
static void PayBlood(const Event& at)
{
    at.subject.ReduceHp(Truncate(at.skill.Value2()));
}

// How many steps farther up the field than the bearer the attacker stands. Below 0, the shield makes the
// blow stronger.
static float StepsAbove(const Occasion& at)
{
    const GridPos attacker = at.subject.currentPos, bearer = at.other->currentPos;
    return static_cast<float>(attacker.x - bearer.x + attacker.y - bearer.y);
}

static void Plunder(GameSkill& skill, Blow&)
{
    if (BattleField* field = BattleField::Current())
        field->extraRewards.gold += Truncate(skill.Value1());
}

SkillFamily SecondEquipment()
{
    using enum SkillIndex;
    using enum AttributeType;
    using enum DamageType;
    const Formula gold([](const Occasion&) { return static_cast<float>(GameParty::Gold()); });
    const Formula storm = Max(Its(&GameBattler::GetWaterStrengthen), Its(&GameBattler::GetThunderStrengthen));
    return {
        {龙纹剑, {.WillInjuredNotify = When(Chance(V2), ToOther(Gain(State::龙纹剑, {{AtkAddition, V1}})))}},
        {破法剑, {.MakeDamageNotifyStep1 = ToOther(Gain(State::破法剑, {{MagDmgAddition, -V1}}))}},
        {破阵戟, {.KillNotify = Gain(State::破阵戟, {{DmgAddition, V1}})}},
        {寒光刃,
         {.MakeDamageNotifyStep1 =
              InTurn(Add(Ice, V1), ToOther(Gain(State::寒光刃, {{MovePointBase, -V2}})))}},
        {残暴战斧,
         {.GetExtraAttr = {{CriBase, Min(LostShare * 100 * V3, V4)}},
          .MakeDamageNotifyStep1 = When(Ready && HpRate > V1, Deed(PayBlood).Then(Spend)),
          .MakeDamageNotifyStep2 = Raise(If(!Ready, V5))}},
        {毒瘴弓, {.MakeDamageNotifyStep1 = Inflict(State::中毒)}},
        {神臂弓认主, {.CriModify = V1 * Distance}},
        {风雷杖, {.GetExtraAttr = {{AtkExtra, Max(storm, 0)}}}},
        {降魔禅杖, {.MakeDamageNotifyStep1 = ToOther(Gain(State::降魔禅杖, {{DmgAddition, -V1}}))}},
        {天蚕宝甲, {.WillInjuredNotify = Raise(If(Other(HpRate) < V2, -Min(V1, 1)))}},
        {天蚕宝甲认主,
         {.HpReduce = When(Ready && HpRate > 0 && HpRate < V2, Heal(Floor(V1)).Then(SpendForGood))}},
        {登云靴, {.GetExtraAttr = {{AtkSpd, V1 * Moves}}}},
        {佛骨戒, {.MakeDamageNotifyStep2 = Raise(Other(HpRate) * V1)}},
        {玄铁套一, {.BattlerStartNotify = Aura(State::玄铁套一, V2, TargetType::Friend, {{DefExtra, V1}})}},
        {玄铁套二, {.BattlerStartNotify = Aura(State::玄铁套二, V2, TargetType::Friend, {{AtkExtra, V1}})}},
        {青石盾, {.WillInjuredNotify = Raise(-Min(V1 * Formula(StepsAbove), 1))}},
        {青石套一, {.GetExtraAttr = {{AtkExtra, V1 * Its(&GameBattler::GetDamageBlock)}}}},
        {青石套二, OnceARound(Add(Physics, V1 * Max(Defence - Other(Defence), 0)), Art)},
        {贪欲手套, {.KillNotify = Plunder}},
        {贪欲手套认主, {.GetExtraAttr = {{DmgAddition, Min(Max(Floor((gold - V1) / V2) * V3, 0), V4)}}}},
    };
}
