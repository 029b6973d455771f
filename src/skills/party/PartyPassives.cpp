#include "battle/BattleField.h"
#include "config/names/EnemyGrade.h"
#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"
#include "foundation/Numbers.h"
#include "foundation/effects/AudioPlayer.h"
#include "model/GameActor.h"
#include "skills/Cast.h"
#include "skills/Families.h"
#include "skills/PassiveDeeds.h"

#include <algorithm>
#include <utility>

// What companions know by nature, and what their bonds teach them.

using namespace formulas;

// The first value of another skill, by which it strengthens this one; 0 for who hasn't learned it.
static float Value1Of(const GameBattler& owner, SkillIndex index)
{
    const GameSkillPtr skill = owner.GetSkill(index);
    return skill ? skill->Value1() : 0;
}

// When the hero is hit, strengthens the wearer of 南宫琳的吊坠 who has marked him.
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

// One element, or with his school's bond all five.
static SkillHooks::Hook<Blow&> FiveSpirits()
{
    using enum DamageType;
    const Formula each = Learned(SkillIndex::zud一);
    auto step = AddStrongest(If(WithEffects && !each, V1 * Attack));
    for (const DamageType element : {Wind, Fire, Thunder, Ice, Water})
        step = InTurn(step, Add(element, If(WithEffects && each, each * Attack)));
    return step;
}

// Every cast adds 剑意, but 万剑诀 releases it if there is enough.
static void GatherIntent(GameSkill& skill, GameSkill& used, GameBattler& owner)
{
    const GameSkillPtr bond = owner.GetSkill(SkillIndex::萧凌云一);
    const int gathered = owner.GetStateCount(State::剑意);
    if (used.index == SkillIndex::万剑诀 && static_cast<float>(gathered) >= (bond ? *bond : skill).Value3())
    {
        owner.removeState(State::剑意);
        owner.AddState(State::剑意释放, gathered);
        return;
    }
    const float gain = used.IsAttack() ? skill.Value1() : skill.Value2();
    owner.AddState(State::剑意, Truncate(gain + (bond ? bond->Value2() : 0)));
}

static void Soothe(GameBattler& healer, GameBattler& healed, float amount)
{
    MakeHpRecover(healer, healed, amount);
    if (const GameSkillPtr bond = healer.GetSkill(SkillIndex::顾梦瑶二))
        healed.AddState(State::和风加攻, {{AttributeType::AtkAddition, bond->Value2()}});
}

// Her wind heals the friends who stand next to those whom it strikes.
static void GentleWind(GameSkill& skill, GameSkill& used, GameBattler& owner, const Battlers& struck)
{
    Cast* cast = used.cast.Get();
    if (!cast || used.IsAttack() || !used.skillData->isActive)
        return;
    const auto* actor = dynamic_cast<const GameActor*>(&owner);
    const float amount =
        skill.Value1() + skill.Value2() * static_cast<float>(actor ? actor->level : 0) +
        (skill.Value3() + Value1Of(owner, SkillIndex::顾梦瑶二)) * static_cast<float>(owner.GetAtk());
    for (GameBattler* ally : BattleField::GetAliveFriends(owner))
    {
        const auto touches = [&](const GameBattler* target)
        {
            return BattleField::GetBattlerDistanceInTilemap(*ally, *target) <= 1;
        };
        if (std::ranges::none_of(struck, touches))
            continue;
        cast->When(cast->ShowOn("顾梦瑶/和风", *ally).Cue(),
                   [cast, amount, healed = stage::Handle(*ally)]
                   {
                       if (healed)
                           Soothe(cast->Caster(), *healed, amount);
                   });
    }
}

// The burst is dealt without `triggerEffect`, so that it sets off no other.
static void ThunderBurst(const Event& at)
{
    AudioPlayer::PlaySE("雷击2", 0.5f);
    if (const Cast* cast = at.used->cast.Get())
        cast->Show("紫夜/紫电爆炸", Cast::Place(at.other->currentPos) + topPos);
    const float share = at.skill.Value2() + Value1Of(at.subject, SkillIndex::紫夜二);
    MakeBatchDamage(at.subject, *at.used, FoesAround(at.subject, at.other->currentPos),
                    {{share * static_cast<float>(at.subject.GetAtk()), DamageType::Thunder}});
}

static void ShareDew(GameSkill& skill, GameBattler& owner)
{
    // Her recovery can be negative, which would hurt her friends.
    if (owner.GetHpRecover() <= 0)
        return;
    for (GameBattler* ally : BattleField::GetAliveFriends(owner))
        if (ally != &owner &&
            static_cast<float>(BattleField::GetBattlerDistanceInTilemap(owner, *ally)) <= skill.Value1())
            MakeHpRecover(owner, *ally, static_cast<float>(owner.GetHpRecover()));
}

static bool ActAgain(GameSkill& skill, GameBattler& owner)
{
    if (std::exchange(skill.tempValue, 0.f) == 0)
        return true;
    owner.moved = owner.acted = false;
    return false;
}

static bool MoveAgain(GameSkill& skill, GameBattler& owner)
{
    if (std::exchange(skill.tempValue, 0.f) == 0)
        return true;
    owner.moved = false;
    return false;
}

static void LifeToShield(GameSkill& skill, GameBattler& owner)
{
    const int spare =
        Truncate(static_cast<float>(owner.GetHp()) - skill.Value1() * static_cast<float>(owner.GetMaxHp()));
    if (spare < 1)
        return;
    const int shield = owner.GetStateCount(State::唐果护盾);
    owner.ReduceHp(spare);
    owner.AddState(State::唐果护盾, std::min(spare, owner.GetMaxHp() - owner.GetHp() - shield));
}

static void ShieldToLife(GameSkill&, GameBattler& owner)
{
    const int shield = owner.GetStateCount(State::唐果护盾);
    owner.removeState(State::唐果护盾);
    owner.RecoverHp(shield);
}

// All whom an art strikes burn afresh, as fiercely as the worst of them.
static void SpreadFire(GameSkill&, GameSkill& used, GameBattler&, const Battlers& struck)
{
    int fiercest = 0;
    for (const GameBattler* target : struck)
        fiercest = std::max(fiercest, target->GetStateCount(State::灼烧));
    if (used.IsAttack() || fiercest == 0)
        return;
    for (GameBattler* target : struck)
    {
        target->removeState(State::灼烧);
        target->AddState(State::灼烧, fiercest);
    }
}

static float ManyHale(const GameSkill& skill, const Blow& blow)
{
    const Battlers targets = blow.GetCast() ? blow.GetCast()->Targets() : Battlers{&blow.target};
    const auto hale = [&](const GameBattler* target)
    {
        return target->GetHpRate() >= skill.Value1();
    };
    return skill.Value2() * static_cast<float>(std::ranges::count_if(targets, hale));
}

static void StepBetween(GameSkill& skill, GameBattler& owner, Blow& blow)
{
    const auto distance = static_cast<float>(BattleField::GetBattlerDistanceInTilemap(owner, blow.target));
    const int share = Round(skill.Value3() * blow.damageInfo.damage);
    if (owner.IsActor() != blow.target.IsActor() || owner.GetHpRate() <= skill.Value1() ||
        distance > skill.Value2() || share < 1)
        return;
    blow.damageInfo.damage -= static_cast<float>(share);
    owner.ShowDamage(share, blow.damageInfo.isCritical);
    owner.ReduceHp(share);
    owner.combatStatistics.damage += share;
    owner.combatStatistics.hurt += share;
}

// What each companion has from the start.
SkillFamily PartyNatures()
{
    using enum SkillIndex;
    using enum AttributeType;
    using enum DamageType;
    using enum TargetType;
    const Formula pressing = Count(Enemy, AroundDistance <= 1);
    const Formula alone = Count(Friend, 1) && !Count(FriendExceptSelf, AroundDistance <= 1);
    const Formula human([](const Occasion& at) -> float { return at.subject.templateData->isHuman; });
    const Formula fresh = Other(HpRate) >= 1 || (Knows(黎暮芸一) && Other(Stacks(State::当先标记)));
    const Formula thunderChance = If(Other(Stacks(State::引雷)), If(Knows(紫夜三), V1 + 1, 2 * V1), V1);
    const Formula swift = Learned(苏七七三, Speed >= V1);
    const Formula tithe = Learned(呼延昭二) * Other(MaxLife * If(Graded(EnemyGrade::BOSS), 0.5f, 1));
    const Formula torn = Max((V1 + Learned(夏菡柳三)) * Its(&GameBattler::GetIgnoreDefBase), 1);
    const Deed tear = ToOther(Gain(State::破风, {{DefExtra, -Other(torn)}}));
    return {
        {五灵诀, {.MakeDamageNotifyStep1 = FiveSpirits(), .AfterInjuredNotify = StirHerWhoCares}},
        {剑意,
         {.SkillWillStartNotify = GatherIntent,
          .MakeDamageNotifyStep2 = Raise((V4 + Learned(萧凌云二)) * Stacks(State::剑意释放))}},
        {和风, {.MakeBatchDamageNotify = GentleWind}},
        {残月,
         {.MakeDamageNotifyStep1 =
              AddPlain(Physics, If(Critical, (V1 + Learned(凛月一) + Learned(凛月二)) * Attack))}},
        {陷阵,
         {.MakeDamageNotifyStep2 = Raise(If(Knows(牛半山二), V1 * pressing)),
          .WillInjuredNotify = Raise(-V1 * Other(pressing))}},
        {孤胆,
         {.MakeDamageNotifyStep2 = Raise(If(alone, V1 + Learned(杨成二))),
          .WillInjuredNotify = Raise(If(Other(alone), -V2))}},
        {毒箭, {.AfterMakeDamageNotify = When(!Art, Inflict(State::中毒, V1 + Attack / V2))}},
        {佛光,
         {.BattlerStartNotify =
              Aura(State::佛光, V3, Friend,
                   {{FullStrengthen, V1 + Learned(戒空一)}, {FullResist, V2 + Learned(戒空一, V2)}})}},
        {好战, {.MakeDamageNotifyStep2 = Raise(LostShare / V1 * V2)}},
        {破风,
         {.MakeDamageNotifyStep1 = When(Knows(夏菡柳三), tear),
          .AfterMakeDamageNotify = When(!Knows(夏菡柳三), tear)}},
        {淬毒, {.MakeDamageNotifyStep1 = Add(Poison, (V1 + Learned(唐彬一)) * Other(Stacks(State::中毒)))}},
        {晨露, {.RoundStartNotify = ShareDew}},
        {当先,
         {.BattlerStartNotify =
              When(Knows(黎暮芸一) || Knows(黎暮芸二), ToAll(Enemy, 1, Gain(State::当先标记))),
          .MakeDamageNotifyStep2 = Raise(If(fresh, V1 + Learned(黎暮芸一))),
          .AfterMakeDamageNotify = ToOther(Lose(State::当先标记))}},
        {刚猛, {.MakeDamageNotifyStep1 = Add(Physics, If(WithEffects, V1 * MaxLife))}},
        {紫电, {.AfterMakeDamageNotify = When(WithEffects && Chance(thunderChance), Deed(ThunderBurst))}},
        {寒霜, {.BattlerStartNotify = Gain(State::寒霜护盾, {}, V1)}},
        {火狐,
         {.MakeDamageNotifyStep1 =
              InTurn(Add(Fire, If(!Art, (V1 + If(swift, Learned(苏七七三, V3))) * Attack)),
                     When(!Art, Inflict(State::灼烧, V2 + If(swift, Learned(苏七七三, V4)))))}},
        {寒枪,
         {.MakeDamageNotifyStep2 = Raise((V1 + Learned(唐风一)) * Other(Stacks(State::寒枪))),
          .AfterMakeDamageNotify = Inflict(State::寒枪),
          .WillInjuredNotify = Raise(-(V2 + Other(Learned(唐风一, V2))) * Stacks(State::寒枪))}},
        {魔君友方, OnceARound(Add(Real, V1 * Attack + tithe))},
        {妖艳友方,
         {.MakeDamageNotifyStep2 = Raise(If(Other(human), V1 + Learned(炎舞二))),
          .WillInjuredNotify = Raise(If(human, -V2))}},
        {舍身, {.BattlerWillInjuredNotify = StepBetween}},
    };
}

// What bonds and mythic weapons teach. A skill that only strengthens another one isn't listed here: the
// other one looks for it.
SkillFamily PartyTeachings()
{
    using enum SkillIndex;
    using enum AttributeType;
    using enum DamageType;
    using enum TargetType;
    const Formula wet = Stacks(State::潮湿);
    const Formula fires = Count(Enemy, Stacks(State::灼烧));
    const Deed earnAction = Remember(1).Then(Spend);
    return {
        {zud二, {.MakeDamageNotifyStep2 = Raise(If(Art, Its(&GameBattler::GetAtkDmgAddition)))}},
        {萧凌云一, {.BattlerStartNotify = Gain(State::剑意, {}, V1)}},
        {萧凌云二, {.KillNotify = When(Ready, ToAll(Friend, Distance <= V2, GainRage(V3)).Then(Spend))}},
        {凛月三,
         {.BattlerStartNotify = Remember(0),
          .SkillWillStartNotify = When(Ready && Chance(V1), earnAction),
          .ActionFinishAfterAct = ActAgain,
          .KillNotify = When(Ready, earnAction)}},
        {牛半山一, {.AfterMakeDamageNotify = When(Art, Inflict(State::灼烧, V1))}},
        {杨成一, {.MakeDamageNotifyStep1 = Add(Thunder, V1 * Attack)}},
        {洛羽二,
         {.BattlerStartNotify = Remember(0),
          .RoundStartNotify = Remember(0),
          .MakeDamageNotifyStep2 = Raise(Remembered * V1),
          .MakeBatchDamageNotify = Remember(Remembered + 1)}},
        {啸天一, {.KillNotify = Gain(State::啸天击杀, {{DmgAddition, V1}})}},
        {啸天三,
         {.BattlerStartNotify = Remember(0),
          .ActionFinishAfterAct = MoveAgain,
          .MakeDamageNotifyStep2 = Raise(If(Unmoved, V1)),
          .KillNotify = Remember(1)}},
        {唐果二, {.BattlerWillEndNotify = ShieldToLife, .RoundStartNotify = LifeToShield}},
        {唐果三, {.WillInjuredNotify = Raise(-Other(LostShare) / V1 * V2)}},
        {夏菡柳一, {.MakeBatchDamageNotify = SpreadFire}},
        {夏菡柳二, {.BattlerStartNotify = Aura(State::夏菡柳光环, V1, Friend, {{IgnoreDefPercent, V2}})}},
        {唐彬二, {.MakeDamageNotifyStep2 = Raise(V2 * Count(Enemy, Stacks(State::中毒) && Distance <= V1))}},
        {唐彬三, {.AfterMakeDamageNotify = ToOther(Gain(State::唐彬减毒抗, {{PoisonDmgReduce, -V1}}))}},
        {沈清雨一, {.AfterMakeDamageNotify = Inflict(State::潮湿, V1)}},
        {沈清雨二, {.AfterMakeDamageNotify = ToOther(Gain(State::沈清雨减法抗, {{MagDmgReduce, -V2}}))}},
        {封玲露一,
         {.BattlerStartNotify = Aura(State::封玲露减抗, V1, Enemy, {{IceResist, -V2}, {WaterResist, -V2}})}},
        {黎暮芸二,
         {.MakeDamageNotifyStep2 = Raise(If(HpRate <= Other(HpRate) || Other(Stacks(State::当先标记)), V1))}},
        {黎暮芸三, {.MakeDamageNotifyStep2 = Raise(ManyHale)}},
        {岩刚一,
         {.MakeDamageNotifyStep1 = Add(Physics, If(WithEffects && Stacks(State::浴血), V1 * Defence))}},
        {紫夜一, {.MakeDamageNotifyStep2 = Raise(If(Other(Stacks(State::麻痹)), V2))}},
        {付轻歌二,
         {.MakeDamageNotifyStep2 = Raise(If(Other(wet || Stacks(State::冰冻) || Stacks(State::灼烧)), V1))}},
        {苏七七一,
         {.MakeDamageNotifyStep2 = Raise(V1 * fires), .WillInjuredNotify = Raise(-V2 * Other(fires))}},
        {唐风二,
         {.MakeDamageNotifyStep2 = Raise(If(Other(wet), V1)), .WillInjuredNotify = Raise(If(wet, -V2))}},
        {呼延昭一, {.MakeDamageNotifyStep2 = Raise(If(Other(Stacks(State::妖艳印记)), V1))}},
        {炎舞一, {.AfterMakeDamageNotify = ToOther(Mark(State::妖艳印记, V1))}},
    };
}

// What natures and teachings add to the attributes.
SkillFamily PartyPassives()
{
    using enum SkillIndex;
    using enum AttributeType;
    const Formula intent = Stacks(State::剑意) + Stacks(State::剑意释放);
    const Formula dew = If(Knows(封玲露二), 2 * V2, V2);
    return {
        {残月, {.GetExtraAttr = {{CriAddition, Formula(1)}, {CriDmgAddition, Formula(-0.5f)}}}},
        {飞羽, {.GetExtraAttr = {{IgnoreDefPercent, V1 + Learned(洛羽三)}}}},
        {细雨,
         {.GetExtraAttr = {{MagDmgAddition, (V2 + Learned(沈清雨三)) * Its(&GameBattler::GetMpRecover)}}}},
        {晨露, {.GetExtraAttr = {{AtkExtra, dew * Its(&GameBattler::GetHpRecover)}}}},
        {萧凌云三, {.GetExtraAttr = {{CriDmgBase, V2 * intent}, {IgnoreDefPercent, Min(V1 * intent, 1)}}}},
        {顾梦瑶三, {.GetExtraAttr = {{FireStrengthen, V1 * Its(&GameBattler::GetWindStrengthen)}}}},
        {凛月二, {.GetExtraAttr = {{PhyDmgAddition, Max(Its(&GameBattler::GetCri) - 1, 0)}}}},
        {洛羽一, {.GetExtraAttr = {{PhyDmgAddition, V1}}}},
        {唐果一, {.GetExtraAttr = {{CriDmgBase, If(HpRate < V1, V2)}}}},
        {沈清雨二, {.GetExtraAttr = {{MagDmgReduce, V1}}}},
        {封玲露三, {.GetExtraAttr = {{HpRecoverBase, LostLife / V1 * V2}}}},
        {紫夜一, {.GetExtraAttr = {{ThunderStrengthen, V1}}}},
        {苏七七二, {.GetExtraAttr = {{FireResist, V2}, {FireStrengthen, V1}}}},
        {苏七七三, {.GetExtraAttr = {{SkillDmgAddition, If(Speed < V1, V2)}}}},
    };
}
