#include "battle/BattleField.h"
#include "config/names/Sex.h"
#include "config/names/SkillIndex.h"
#include "foundation/ExpandMethod.h"
#include "foundation/effects/AudioPlayer.h"
#include "skills/Cast.h"
#include "skills/Families.h"
#include "skills/equipment/Gear.h"

#include <algorithm>

// What the pieces of the fifth tier teach.

using namespace formulas;

// Once in a battle, when the count of 碧海神剑 is full, the sword shields its master and the friends around
// him.
static void RaiseTide(GameSkill&, Blow& blow)
{
    static const Deed shield =
        Gain(State::碧海神剑护盾, {}, Other(V2 * MaxLife + V3 * Its(&GameBattler::GetHpRecover)));
    static const Deed flood =
        When(Ready && HpRate > 0, SpendForGood.Then(ToAll(TargetType::Friend, Distance <= V1, shield)));
    const GameSkillPtr bond = blow.target.GetSkill(SkillIndex::碧海神剑认主);
    const GameState* tide = blow.target.GetState(State::碧海神剑);
    if (bond && tide && tide->Count() >= tide->maxCount())
        flood(*bond, blow.target);
}

static Battlers Living(Battlers battlers)
{
    std::erase_if(battlers, [](const GameBattler* battler) { return battler->IsDead(); });
    return battlers;
}

static void CallThunder(GameSkill& skill, GameSkill& used, GameBattler& owner, const Battlers&)
{
    Cast* cast = used.cast.Get();
    if (skill.currentCD > 0 || !cast)
        return;
    const GameBattler* aimed = cast->Aimed();
    if (!aimed || aimed->IsActor() == owner.IsActor())
        aimed = ExpandMethod::RandomValue(cast->Targets());
    if (!aimed || FoesAround(owner, aimed->currentPos).empty())
        return;

    skill.currentCD = 1;
    AudioPlayer::PlaySE("雷击2", 0.5f);
    const auto strike = [cast, centre = aimed->currentPos, share = skill.Value1()]
    {
        const GameBattler& caster = cast->Caster();
        cast->DealTo(Living(FoesAround(caster, centre)),
                     {{share * static_cast<float>(caster.GetAtk()), DamageType::Thunder}});
    };
    cast->When(cast->Show("落雷/落雷7", Cast::Place(aimed->currentPos) + topPos).Cue(), strike);
}

static void BurstIntoFlame(GameSkill& skill, Blow& blow)
{
    Battlers struck = Living(BattleField::GetAliveEmeny(blow.attacker));
    std::erase_if(struck,
                  [&](const GameBattler* foe)
                  {
                      return static_cast<float>(BattleField::GetBattlerDistanceInTilemap(*foe, blow.target)) >
                             skill.Value1();
                  });
    if (skill.currentCD > 0 || struck.empty())
        return;

    skill.currentCD = 1;
    AudioPlayer::PlaySE("爆炸4", 0.5f);
    if (const Cast* cast = blow.GetCast())
        cast->Show("攻击特效/火4", Cast::Place(blow.target.currentPos) + topPos);
    MakeBatchDamage(blow.attacker, blow.currentSkill, struck,
                    {{skill.Value2() * static_cast<float>(blow.attacker.GetAtk()), DamageType::Fire}});
}

static float KeptAtBay(const GameSkill& skill, const GameBattler& owner)
{
    int nearest = 0;
    BattleField::EachAlive(owner, TargetType::Enemy,
                           [&](const GameBattler& foe)
                           {
                               const int distance = BattleField::GetBattlerDistanceInTilemap(owner, foe);
                               nearest = nearest == 0 ? distance : std::min(nearest, distance);
                           });
    return std::min(skill.Value1() * static_cast<float>(nearest), skill.Value2());
}

// The round's first stroke sets its targets alight, and all hits are stronger by a share.
static SkillHooks Kindling(Formula share)
{
    return {.MakeDamageNotifyStep2 = InTurn(When(Ready, Inflict(State::灼烧)), Raise(share)),
            .MakeBatchDamageNotify = Spend};
}

SkillFamily FifthWeapons()
{
    using enum SkillIndex;
    using enum AttributeType;
    using enum DamageType;
    using enum TargetType;
    const Formula blaze = Min(V2 * Sum(Enemy, If(Distance <= V1, Stacks(State::灼烧))), V3);
    const Formula windAndFire = Its(&GameBattler::GetWindStrengthen) + Its(&GameBattler::GetFireStrengthen);
    const Formula asAttack([](const Occasion& at) -> float
                           { return at.used->skillData->AtkDmgAdditionEnable(); });
    const Formula severing = Critical && Knows(天绝刀认主);
    const Formula admirer = OfSex(Sex::male) && Distance <= V1;
    const SkillHooks elementalAttacks{.MakeDamageNotifyStep1 = AddStrongest(If(WithEffects, V1 * Attack))};
    return {
        {霄云武器,
         {.MakeDamageNotifyStep2 = Raise(Between(V1, V2 + Learned(霄云武器认主, V1 * Strengthened)))}},
        {碧海神剑,
         {.AfterInjuredNotify = InTurn(ToOther(Gain(State::碧海神剑, {{HpRecoverBase, V1}})), RaiseTide)}},
        {擎天斩龙剑, OnceARound(Add(Physics, V1 * Attack), Art)},
        {擎天斩龙剑认主, {.CriModify = If(Ultimate, V1)}},
        {逝影灵锋剑, elementalAttacks},
        {天绝刀,
         OnceARound(InTurn(Add(Real, If(severing, V1 * Attack)), Add(Physics, If(!severing, V1 * Attack))))},
        {雷煞破空戟, {.MakeBatchDamageNotify = CallThunder}},
        {雷煞破空戟认主, {.KillNotify = Gain(State::雷煞破空戟, {{ThunderStrengthen, V1}})}},
        {摧城掠阵枪, {.MakeDamageNotifyStep2 = Raise(V1 * Other(HpRate))}},
        {摧城掠阵枪认主, {.CriModify = Max(V2 * (Other(HpRate) - V1) / (1 - V1), 0)}},
        {天霜寒月枪, {.MakeDamageNotifyStep1 = Add(Ice, V1 * Attack)}},
        {天霜寒月枪认主, {.AfterMakeDamageNotify = ToOther(Gain(State::天霜寒月枪, {{IceResist, -V1}}))}},
        {冷月寒星, {.MakeDamageNotifyStep2 = Raise(If(Critical, V1))}},
        {冷月寒星认主,
         {.AfterMakeDamageNotify =
              Either(Critical, Gain(State::冷月寒星, {{IgnoreDefBase, V1}}), Lose(State::冷月寒星))}},
        {毒匕寒光刃, {.MakeDamageNotifyStep2 = Raise(Min(V1 + V2 * Other(Stacks(State::中毒)), V3))}},
        {毒匕寒光刃认主,
         {.RoundStartNotify =
              Remember(Attack / V2).Then(ToAll(Enemy, Distance <= V1, Gain(State::中毒, {}, Remembered)))}},
        {烬灭锋刃, {.KillNotify = BurstIntoFlame}},
        {烬灭锋刃认主, {.BattlerDeathNotify = Gain(State::烬灭锋刃, {{FireStrengthen, V1}})}},
        {真炎烈火斧, {.GetExtraAttr = {{AtkAddition, blaze}, {DefAddition, blaze}}}},
        {真炎烈火斧认主, Kindling(V1)},
        {崩山裂地斧, {.GetExtraAttr = {{CriBase, LostShare / V1 * V2}}}},
        {崩山裂地斧认主, {.MakeDamageNotifyStep2 = Raise(If(HpRate < Other(HpRate), V1))}},
        {混沌巨神斧, {.MakeDamageNotifyStep1 = Add(Physics, V1 * Attack)}},
        {混沌巨神斧认主, {.MakeBatchDamageNotify = When(asAttack, Heal(Rounded(V1 * MaxLife)))}},
        {流光掩月弓, {.GetExtraAttr = {{AtkAddition, KeptAtBay}}}},
        {流光掩月弓认主, {.MakeDamageNotifyStep2 = Raise(V1 * Distance)}},
        {神幽赤练弓, {.GetExtraAttr = {{AtkAddition, Min(V1 * Sum(Enemy, Stacks(State::中毒)), V2)}}}},
        {神幽赤练弓认主, {.KillNotify = Gain(State::神幽赤练弓认主, {{PoisonDmgAddition, V1}})}},
        {飞星神弓,
         {.SkillWillStartNotify =
              When(Art, ToAll(Friend, Distance <= V1,
                              GainFor(Rounded(V3), State::飞星神弓, {{AtkAddition, V2}})))}},
        {飞星神弓认主, {.SkillWillStartNotify = When(Ultimate, ToAll(Friend, Distance <= V1, GainRage(V2)))}},
        {紫苑天魔弓, elementalAttacks},
        {紫苑天魔弓认主, {.SkillWillStartNotify = When(Ultimate, Gain(State::紫苑天魔弓, {{AtkSpd, V1}}))}},
        {天凰凤翎杖, Kindling(V1 * Other(Stacks(State::灼烧)))},
        {天凰凤翎杖认主, {.GetExtraAttr = {{AtkExtra, V1 * windAndFire}}}},
        {梦舞霜华, {.MakeDamageNotifyStep1 = ToOther(Gain(State::梦舞霜华, {{IceResist, -V1}}))}},
        {梦舞霜华认主, {.MakeDamageNotifyStep2 = Raise(If(Other(Stacks(State::潮湿)), V1))}},
        {碧海腾龙杖, {.MakeDamageNotifyStep1 = ToOther(Gain(State::碧海腾龙杖, {{MagDmgReduce, -V1}}))}},
        {碧海腾龙杖认主, {.MakeDamageNotifyStep2 = Raise(If(MpRate > V1, V2, -V3))}},
        {梵天神威杖,
         {.AfterInjuredNotify = ToOther(Gain(State::梵天神威杖, {{AtkAddition, V1}, {CriAddition, V2}}))}},
        {梵天神威杖认主, {.AfterInjuredNotify = ToOther(GainRage(V1))}},
        {艳妖迷魂杖, {.GetExtraAttr = {{AtkAddition, V2 * Count(Friend, admirer)}}}},
        {艳妖迷魂杖认主,
         {.SkillWillStartNotify =
              When(Ultimate, ToAll(Friend, admirer, Gain(State::艳妖迷魂杖, {{CriDmgBase, V2}})))}},
    };
}

// All that is worn, and the sets.
SkillFamily FifthArmour()
{
    using enum SkillIndex;
    using enum AttributeType;
    using enum DamageType;
    const Formula doses = Stacks(State::耐药性);
    const Formula poison = Other(Stacks(State::中毒));
    const Formula martial = Its(&GameBattler::GetPhyDmgAddition) > Its(&GameBattler::GetMagDmgAddition);
    const SkillHooks elementalArt = OnceARound(AddStrongest(V1 * Attack), Art);
    return {
        {神医救世手套, {.GetExtraAttr = {{AtkExtra, V1 * doses}}}},
        {神医救世长袍, {.GetExtraAttr = {{DefExtra, V1 * doses}}}},
        {神医救世长裤, {.GetExtraAttr = {{HpRecoverBase, V1 * doses}}}},
        {神医救世长靴, {.GetExtraAttr = {{DmgReduce, V1 * doses}}}},
        {神医救世耳坠, {.GetExtraAttr = {{CriBase, V1 * doses}}}},
        {暴虐杀神护手, {.GetExtraAttr = {{CriDmgBase, LostShare / V1 * V2}}}},
        {啸月碧影护手, {.MakeDamageNotifyStep1 = Add(Physics, V1 * Attack)}},
        {坤山乾玉护手, {.WillInjuredNotify = Raise(If(Distance > V1, -V2))}},
        {血引狂歌战甲, {.GetExtraAttr = {{AtkExtra, MaxLife / V1 * V2}}}},
        {圣谕青天袍, {.GetExtraAttr = {{MagDmgAddition, MaxMana / V1 * V2}}}},
        {万毒绝命胸甲, OnceARound(Add(Poison, V1 * Attack), Art)},
        {百鬼献祭袍, {.MakeDamageNotifyStep2 = Raise(V2), .WillInjuredNotify = Raise(V1)}},
        {万物回春胫甲, {.GetExtraAttr = {{HpRecoverBase, MaxLife / V1 * V2}}}},
        {暗夜疾风护腿,
         {.MakeDamageNotifyStep1 = InTurn(Add(Physics, If(WithEffects && martial, V1 * Attack)),
                                          AddStrongest(If(WithEffects && !martial, V2 * Attack)))}},
        {苍月踏浪靴, {.GetExtraAttr = {{MagDmgAddition, V1 * Moves}}}},
        {澄空流云靴, {.GetExtraAttr = {{CriBase, V1 * Moves}}}},
        {血蝴蝶吊坠, {.GetExtraAttr = {{AtkExtra, Floor(LostLife / V1) * V2}}}},
        {万毒之心项链, {.MakeDamageNotifyStep1 = Add(Poison, V1 * Attack)}},
        {白鹭祥云戒, OnceARound(AddStrongest(V1 * Mana))},
        {陨铁暗星戒, {.MakeDamageNotifyStep1 = Add(Physics, If(WithEffects, V1 + V2 * Defence))}},
        {苍澜套一, elementalArt},
        {苍澜套二, {.MakeDamageNotifyStep2 = Raise(If(Art, V1 + If(Ultimate, V2)))}},
        {紫藤套,
         {.SkillWillStartNotify = PayMana(If(HarmfulArt, Rounded(V1 * MpCost))),
          .MakeDamageNotifyStep2 = Raise(Remembered / V2 * V3)}},
        {金纹碧玉套一, elementalArt},
        {金纹碧玉套二, OnceARound(AddStrongest(V1 * MaxLife))},
        {染血银光套一,
         {.BattlerStartNotify =
              Aura(State::染血银光套一, V1, TargetType::Friend, {{DefAddition, V2}, {HpRecoverBase, V3}})}},
        {染血银光套二,
         {.BattlerStartNotify = Aura(State::染血银光套二, V1, TargetType::Friend,
                                     {{PhyDmgAddition, V2}, {MagDmgAddition, V2}, {PoisonDmgAddition, V2}})}},
        {碧海蛟龙套, {.AfterMakeDamageNotify = ToOther(Gain(State::碧海蛟龙套, {{MagDmgReduce, -V1}}))}},
        {黑衣尊者套, {.SkillWillStartNotify = PayMana(If(Ready && HarmfulArt, Rounded(V1 * MaxMana)))}},
        {黑衣尊者套, OnceARound(AddStrongest(Remembered * V2), Art)},
        {蛮荒兽王套一, OnceARound(Add(Real, V1 * Defence), Art)},
        {蛮荒兽王套二, OnceARound(Add(Real, V1 * MaxLife))},
        {神武将军套, {.MakeDamageNotifyStep1 = Add(Physics, V1 * Attack)}},
        {赤练妖王套一, {.MakeDamageNotifyStep2 = Raise(If(poison, V1))}},
        {赤练妖王套二, {.MakeDamageNotifyStep1 = Add(Poison, V1 * poison)}},
        {龙怒九霄套一, {.GetExtraAttr = {{CriBase, V1 * Rage}}}},
        {龙怒九霄套二, {.MakeDamageNotifyStep2 = Raise(V1 * Rage)}},
        {鹤氅鹰羽套, {.MakeDamageNotifyStep2 = Raise(If(Critical, V1))}},
        {神医救世套一, {.BattlerStartNotify = GainTolerance}},
        {神医救世套二, {.MakeDamageNotifyStep2 = Raise(V1 * doses)}},
    };
}
