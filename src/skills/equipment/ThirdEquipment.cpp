#include "Random.h"
#include "battle/BattleField.h"
#include "config/names/EnemyGrade.h"
#include "config/names/SkillIndex.h"
#include "foundation/ExpandMethod.h"
#include "foundation/Numbers.h"
#include "foundation/effects/AudioPlayer.h"
#include "model/GameActor.h"
#include "skills/Cast.h"
#include "skills/Families.h"
#include "skills/equipment/Gear.h"

// What the pieces of the third tier teach.

using namespace formulas;

static float HumblePieces(const GameSkill& skill, const GameBattler& owner)
{
    int pieces = 0;
    if (const auto* actor = dynamic_cast<const GameActor*>(&owner))
        actor->equipmentSlots.Each([&](const GameItem& piece) { pieces += piece.grade() < 4; });
    return skill.Value1() * static_cast<float>(pieces);
}

// Its wielder is healed once for every friend nearby, and for himself.
static Deed DewOfFriends()
{
    const Deed healOwner = ToOther(Heal(Floor(V3 + Learned(SkillIndex::朝露剑认主))));
    return ToAll(TargetType::Friend, AroundDistance <= V2, healOwner);
}

// The lightning counts as the halberd's own skill, so it needs a cast of its own, which ends at once.
static void Electrify(Cast& carrier, const GameSkillPtr& halberd, GridPos centre)
{
    GameBattler& owner = carrier.Caster();
    Battlers struck = FoesAround(owner, centre, Truncate(halberd->Value2()));
    std::erase_if(struck, [](const GameBattler* foe) { return foe->IsDead(); });
    stage::Object& host = carrier.Owner().AddChild(halberd->Name());
    Cast& strike = host.Add<Cast>(halberd, owner, struck, centre, Action<>());
    halberd->cast = strike;
    strike.Deal({{halberd->Value3() * static_cast<float>(owner.GetAtk()), DamageType::Thunder}});
    host.Destroy();
}

static void CallLightning(const Event& at)
{
    Cast* cast = at.used->cast.Get();
    if (!cast)
        return;
    const GridPos centre = at.other->currentPos;
    AudioPlayer::PlaySE("雷击2", 0.5f);
    cast->When(cast->Show("落雷/落雷7-紫", Cast::Place(centre) + topPos).Cue(),
               [cast, centre, halberd = at.skill.shared_from_this()] { Electrify(*cast, halberd, centre); });
}

static void FreezeSomebody(GameSkill& skill, GameBattler& owner)
{
    Battlers near = BattleField::GetAliveEmeny(owner);
    std::erase_if(near,
                  [&](const GameBattler* foe)
                  {
                      return static_cast<float>(BattleField::GetBattlerDistanceInTilemap(owner, *foe)) >
                             skill.Value1();
                  });
    static const Formula chance = (V2 + V3 * Stacks(State::潮湿)) * If(Graded(EnemyGrade::BOSS), 0.5f, 1);
    if (GameBattler* foe = ExpandMethod::RandomValue(near);
        foe && stage::Random::Float(0, 1) <= chance(skill, *foe))
        foe->AddState(State::冰冻);
}

SkillFamily ThirdEquipment()
{
    using enum SkillIndex;
    using enum AttributeType;
    using enum DamageType;
    const Formula poison = Other(Stacks(State::中毒));
    const Formula wet = Other(Stacks(State::潮湿));
    const Formula doses = Stacks(State::耐药性);
    const Formula steeped = Knows(紫云弓认主) && poison > Learned(紫云弓认主);
    const SkillHooks againstWet{.MakeDamageNotifyStep2 = Raise(If(wet, V1))};
    const SkillHooks soaksAttacker{.WillInjuredNotify = Gain(State::潮湿, {}, V1)};
    const SkillHooks gamble{.MakeDamageNotifyStep2 = Raise(Between(V1, V2) + Learned(赌神))};
    return {
        {孤星武器, {.BattlerStartNotify = Gain(State::孤星武器, {{AtkAddition, V1}}, BrokenBonds)}},
        {黎庶武器, {.GetExtraAttr = {{DmgAddition, HumblePieces}}}},
        {朝露剑, {.HpReduce = When(Ready && HpRate > 0 && HpRate <= V1, DewOfFriends().Then(SpendForGood))}},
        {鲨齿剑, {.MakeDamageNotifyStep1 = Add(Water, V1 + V2 * Attack)}},
        {紫电戟, {.MakeDamageNotifyStep1 = When(WithEffects && Chance(V1), Deed(CallLightning))}},
        {惊澜枪, {.CriModify = If(Other(HpRate) >= 1, V1), .KillNotify = GainRage(V2)}},
        {夺魂刃,
         {.GetExtraAttr = {{AtkExtra, Gathered}},
          .GetExtraDesString = TellGathered("当前攻击力已增加"),
          .KillNotify = Gather(V2 + Learned(夺魂刃认主))}},
        {深渊毒刺, OnceARound(Inflict(State::中毒, V1).Then(Spend))},
        {深渊毒刺认主, {.MakeDamageNotifyStep2 = Raise(Min(V1 * poison, V2))}},
        {骷髅战斧, {.BattlerDeathNotify = Gain(State::骷髅战斧, {{AtkExtra, V1 + Learned(骷髅战斧认主)}})}},
        {惊潮巨斧, soaksAttacker},
        {惊潮巨斧认主, {.WillInjuredNotify = Raise(If(wet, -(V1 + V2 * wet)))}},
        {紫云弓,
         {.MakeDamageNotifyStep1 =
              InTurn(Add(Poison, If(Ready && ActiveArt, If(steeped, 2 * V1, V1) * Attack)),
                     When(ActiveArt, Spend))}},
        {碧涛弓, {.MakeDamageNotifyStep1 = Add(Water, V1 * Attack)}},
        {碧涛弓认主, againstWet},
        {幽冥权杖,
         {.BattlerDeathNotify =
              When(Knows(幽冥权杖认主) || Distance <= V1, Heal(V2 + Learned(幽冥权杖认主)))}},
        {怒海权杖, OnceARound(Add(Water, V1 * Attack), Art)},
        {怒海权杖认主,
         {.MakeDamageNotifyStep1 = When(ActiveArt, Inflict(State::潮湿, V1)),
          .MakeDamageNotifyStep2 = Raise(V2)}},
        {赌徒增伤, gamble},
        {赌神增伤, gamble},
        {神怒手套, {.MakeDamageNotifyStep2 = Raise(If(Critical, V1, -V2))}},
        {风灵护手, {.MakeDamageNotifyStep2 = Raise(If(Other(Stacks(State::灼烧)), V1))}},
        {雷鸣甲, OnceARound(Add(Thunder, V1 + V2 * Attack), Art)},
        {海妖甲, soaksAttacker},
        {澜海护腿, {.GetExtraAttr = {{DmgAddition, Min(Max(V1 * Its(&GameBattler::GetMpRecover), 0), V2)}}}},
        {无畏胫甲, {.GetExtraAttr = {{AtkExtra, LostLife / V1}, {DefExtra, LostLife / V1}}}},
        {神行靴, {.MakeDamageNotifyStep2 = Raise(Min(Max((Moves - V1) * V2, 0), V3))}},
        {踏海靴, againstWet},
        {松绿吊坠, {.MakeDamageNotifyStep1 = Inflict(State::中毒, V1)}},
        {骷髅项链,
         {.MakeDamageNotifyStep2 = Raise(If(Stacks(State::骷髅项链), V1)),
          .BattlerDeathNotify = Mark(State::骷髅项链, V1)}},
        {碧海戒, {.MakeDamageNotifyStep1 = ToOther(Gain(State::碧海戒, {{FullResist, -V1}}))}},
        {药王兜甲,
         {.GetExtraAttr = {{AtkAddition, V2 * doses}, {DefAddition, V3 * doses}},
          .BattlerStartNotify = GainTolerance}},
        {先锋套一, {.BattlerStartNotify = Aura(State::先锋套一, V2, TargetType::Friend, {{DefExtra, V1}})}},
        {先锋套二, {.BattlerStartNotify = Aura(State::先锋套二, V2, TargetType::Friend, {{AtkExtra, V1}})}},
        {怒战套, {.WillInjuredNotify = ToOther(Gain(State::怒战套, {{DmgAddition, V1}}))}},
        {雪原套一, {.RoundEndNotify = FreezeSomebody}},
        {雪原套二, OnceARound(AddPlain(Real, V1 * Defence), Art)},
        {海潮套, againstWet},
    };
}
