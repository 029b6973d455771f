#include "config/names/SkillIndex.h"
#include "skills/Cast.h"
#include "skills/Families.h"
#include "skills/equipment/Gear.h"
#include "state/PartyPurse.h"

// What the pieces of the fourth tier teach.

using namespace formulas;

static void ReadyTheSpear(GameSkill&, GameBattler& owner, GameBattler& fallen)
{
    if (const GameSkillPtr spear = owner.GetSkill(SkillIndex::沥泉枪);
        spear && fallen.IsActor() != owner.IsActor())
        spear->currentCD = 0;
}

// V1 critical hits in a row activate the blade for V3 rounds.
static Deed CountCriticals()
{
    const Deed count = Either(Critical, Gain(State::风影刃计数), Lose(State::风影刃计数));
    const Deed wake = GainFor(V3, State::风影刃激活).Then(Lose(State::风影刃计数));
    return When(!Stacks(State::风影刃激活), count.Then(When(Stacks(State::风影刃计数) >= V1, wake)));
}

// One payment serves for the rest of the round.
static SkillHooks::Hook<Blow&> BuyStrength()
{
    const Formula cost = Rounded(V1 * MpCost + V2);
    return InTurn(When(Ready && Mana >= cost, PayMana(cost).Then(Spend)), Raise(If(!Ready, V3)));
}

// Every hit that its wearer takes leaves a mark. Once there are `least` marks, the wearer's next hit spends
// them to deal `amount` more.
static SkillHooks Retribution(State marks, Formula least, Formula amount)
{
    const Formula due = Stacks(marks) >= least;
    return {.MakeDamageNotifyStep1 = InTurn(AddStrongest(If(due, amount)), When(due, Lose(marks))),
            .AfterInjuredNotify = ToOther(Gain(marks))};
}

static float SingleMinded(const GameSkill& skill, const Blow& blow)
{
    return blow.currentSkill.IsAttack() || blow.currentSkill.skillData->IsScopeSkill() ? 0 : skill.Value1();
}

static float FarReaching(const GameSkill& skill, const Blow& blow)
{
    const GridPos aim = blow.GetCast() ? blow.GetCast()->aim : blow.target.currentPos;
    const auto cells =
        blow.currentSkill.skillData->GetTargetScope(&blow.attacker, blow.attacker.roundStartPos, aim, false);
    return skill.Value1() * static_cast<float>(cells.size());
}

SkillFamily FourthEquipment()
{
    using enum SkillIndex;
    using enum AttributeType;
    using enum DamageType;
    const Formula prestige([](const Occasion&) { return static_cast<float>(GameParty::Prestige()); });
    const Formula poison = Other(Stacks(State::中毒));
    const Formula burns = Other(Stacks(State::灼烧));
    const Deed protect = GainFor(V4, State::神护剑, {{DefAddition, V2}, {HpRecoverAddition, V3}});
    return {
        {百锻武器, {.GetExtraAttr = {{DmgAddition, V1 * Strengthened}}}},
        {盛势武器, {.MakeDamageNotifyStep2 = Raise(V1 * Rage)}},
        {惊雷剑, {.MakeDamageNotifyStep1 = Add(Thunder, If(WithEffects, V1 + V2 * Attack))}},
        {神护剑, {.HpReduce = When(Ready && HpRate > 0 && HpRate <= V1, protect.Then(SpendForGood))}},
        {天罡剑, {.MakeDamageNotifyStep2 = Raise(If(Ultimate, V1))}},
        {青龙戟, OnceARound(AddStrongest(V1 * Attack), Art)},
        {朔风寒铁枪, {.MakeBatchDamageNotify = Gain(State::朔风寒铁枪, {{CriDmgBase, V1}})}},
        {沥泉枪, {.MakeDamageNotifyStep2 = InTurn(Raise(If(Ready && Art, V1)), When(Art, SpendForGood))}},
        {沥泉枪认主, {.BattlerDeathNotify = ReadyTheSpear}},
        {风影刃,
         {.MakeDamageNotifyStep2 = Raise(If(Stacks(State::风影刃激活), V2 + Learned(风影刃认主))),
          .AfterMakeDamageNotify = CountCriticals()}},
        {天蛛匕首, {.MakeDamageNotifyStep1 = Add(Poison, V1 + V2 * Attack)}},
        {磷火刃, {.MakeDamageNotifyStep2 = Raise(V1 * burns)}},
        {赤炎战斧, OnceARound(Inflict(State::灼烧))},
        {赤炎战斧认主, {.MakeDamageNotifyStep1 = Add(Fire, If(burns, V1 + V2 * burns))}},
        {泣血战斧, {.GetExtraAttr = {{AtkExtra, V1 * LostLife}}}},
        {玄武巨斧, {.MakeDamageNotifyStep1 = Add(Physics, If(WithEffects, V1 * Defence))}},
        {摧星弓,
         {.MakeBatchDamageNotify = Gain(State::摧星弓, {{PhyDmgAddition, V1}, {MagDmgAddition, -V2}})}},
        {灼影花月弓, OnceARound(Inflict(State::灼烧))},
        {灼影花月弓, {.MakeDamageNotifyStep2 = Raise(If(burns, V1))}},
        {千蛛万毒弓,
         {.GetExtraAttr = {{PoisonDmgAddition, V1 * Count(TargetType::Enemy, Stacks(State::中毒))}}}},
        {佛怒禅杖, Retribution(State::佛怒禅杖, 1, V1 * Stacks(State::佛怒禅杖) * MaxLife)},
        {日曜晨曦杖, {.MakeDamageNotifyStep2 = Raise(V1 * TargetCount)}},
        {月辰流光杖, {.AfterMakeDamageNotify = ToOther(GainFor(V2, State::月辰流光杖, {{DmgReduce, -V1}}))}},
        {紫韵套, {.MakeDamageNotifyStep2 = BuyStrength()}},
        {惊涛玄武套, Retribution(State::惊涛玄武套, V1, (V2 + V3 * Stacks(State::惊涛玄武套)) * Defence)},
        {金龙腾云套,
         {.BattlerStartNotify = Remember(0).Then(Gain(State::金龙腾云套, {{DmgAddition, V2}}, V1)),
          .RoundEndNotify = When(Remembered, Lose(State::金龙腾云套, V3).Then(Remember(0))),
          .MakeBatchDamageNotify = Remember(1)}},
        {蛛妖王套, {.CriModify = If(poison, Min(V1 + V2 * poison, V3))}},
        {诛邪杀神护手, {.MakeDamageNotifyStep2 = Raise(SingleMinded)}},
        {潜龙护手, {.MakeDamageNotifyStep2 = Raise(FarReaching)}},
        {蛮王金甲, {.GetExtraAttr = {{AtkExtra, V1 * Defence}}}},
        {极影护腿, {.MakeDamageNotifyStep1 = Add(Physics, If(WithEffects, V1 * Attack))}},
        {紫霄靴, {.MakeDamageNotifyStep1 = Add(Physics, V1 * Moves)}},
        {银光重靴,
         {.SkillWillStartNotify = Remember(Unmoved), .MakeDamageNotifyStep2 = Raise(If(Remembered, V1))}},
        {降龙吊坠,
         {.AfterMakeDamageNotify =
              Either(Critical, Gain(State::降龙吊坠, {{IgnoreDefBase, V1}}), Lose(State::降龙吊坠, 1))}},
        {名扬剑, {.MakeDamageNotifyStep2 = Raise(Min(prestige / V1 * V2, V3))}},
    };
}
