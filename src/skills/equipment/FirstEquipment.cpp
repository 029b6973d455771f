#include "config/names/EnemyGrade.h"
#include "config/names/SkillIndex.h"
#include "skills/Cast.h"
#include "skills/Families.h"
#include "skills/equipment/Gear.h"

// What the pieces of the first tier teach.

using namespace formulas;

static float FromBehind(const GameSkill& skill, const Blow& blow)
{
    static constexpr GridPos facings[] = {{0, -1}, {0, 1}, {-1, 0}, {1, 0}}; // by Direction, as on the screen
    const auto place = [](const GameBattler& battler)
    {
        return battler.animator ? battler.animator->GetPosition() : Cast::Place(battler.currentPos);
    };
    const GridPos facing = facings[static_cast<int>(blow.target.direction)];
    const stage::Vec3 way = place(blow.attacker) - place(blow.target);
    return way.x * static_cast<float>(facing.x) + way.y * static_cast<float>(facing.y) < 0 ? skill.Value1()
                                                                                           : 0;
}

static void RageTwice(GameSkill&, Blow& blow)
{
    blow.target.RecoverDamageRp(blow.damageInfo);
}

SkillFamily FirstEquipment()
{
    using enum SkillIndex;
    using enum AttributeType;
    using enum DamageType;
    const Formula poison = Other(Stacks(State::中毒));
    const Formula offering = If(Ready && Art, Rounded(V1 * Mana));
    const SkillHooks againstPoisoned{.MakeDamageNotifyStep2 = Raise(If(poison, V1))};
    return {
        {盗贼套, {.MakeDamageNotifyStep2 = Raise(FromBehind)}},
        {月牙斧, {.AfterInjuredNotify = RageTwice}},
        {雪狼剑, {.MakeDamageNotifyStep1 = Add(Ice, If(WithEffects, V1 + V2 * Attack))}},
        {龙胆枪,
         {.MakeDamageNotifyStep2 =
              Raise(Other(V1 * Graded(EnemyGrade::Elite) + V2 * Graded(EnemyGrade::BOSS)))}},
        {蝎尾针_涂毒, {.MakeDamageNotifyStep1 = Inflict(State::中毒, If(Critical, 2, 1))}},
        {蝎尾针_增伤, {.MakeDamageNotifyStep2 = Raise(Min(V1 * poison, V2))}},
        {破刃战斧, {.MakeDamageNotifyStep2 = ToOther(Gain(State::破刃战斧, {{AtkExtra, -V1}}))}},
        {荒原猎弓, {.MakeDamageNotifyStep2 = Raise(V1 * Distance)}},
        {狼王节杖,
         {.MakeDamageNotifyStep1 = AddPlain(Real, V2 * offering),
          .MakeBatchDamageNotify = When(Art, PayMana(offering).Then(Spend))}},
        {蝎毒镖_涂毒, {.MakeDamageNotifyStep1 = Inflict(State::中毒)}},
        {蝎毒镖_增伤, againstPoisoned},
        {蝎甲护手, {.GetExtraAttr = {{PoisonDmgReduce, V1}}}},
        {蝎王铠_涂毒,
         {.GetExtraAttr = {{PoisonDmgReduce, V1}},
          .WillInjuredNotify = When(Chance(V2), Gain(State::中毒, {}, V3))}},
        {蝎王套, againstPoisoned},
        {宗师套, {.MakeDamageNotifyStep2 = Raise(Min(MaxMana / V1 * V2, V3))}},
        {避毒指环_增伤, againstPoisoned},
        {五彩绣花鞋, {.MakeDamageNotifyStep2 = Raise(Min(Max(V1 * (Moves - Other(Moves)), 0), V2))}},
        {赤炎火甲, {.WillInjuredNotify = Gain(State::灼烧, {}, V1)}},
        {赤炎火甲_增伤, {.MakeDamageNotifyStep2 = Raise(If(Other(Stacks(State::灼烧)), V1))}},
    };
}
