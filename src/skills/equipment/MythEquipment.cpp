#include "Random.h"
#include "battle/BattleField.h"
#include "config/names/CharacterIndex.h"
#include "config/names/SkillIndex.h"
#include "foundation/Numbers.h"
#include "model/GameActor.h"
#include "model/GameEnemy.h"
#include "skills/Cast.h"
#include "skills/Families.h"
#include "skills/equipment/Gear.h"
#include "state/PartyPlace.h"

#include <algorithm>

// What the pieces of myth teach.

using namespace formulas;

static void BehindShields(GameSkill& skill, Blow& blow)
{
    for (const auto& state : blow.attacker.stateList)
        if (state->stateObject->shieldType != ShieldType::Null)
            blow.damageInfo.damage *= 1 + skill.Value1() * static_cast<float>(blow.currentSkill.CD());
}

static float OnlyTarget(const GameSkill& skill, const Blow& blow)
{
    const Cast* cast = blow.GetCast();
    return !cast || cast->Targets() == Battlers{&blow.target} ? skill.Value1() : 0;
}

static bool IsMutant(const GameBattler& battler)
{
    const auto* enemy = dynamic_cast<const GameEnemy*>(&battler);
    return enemy && enemy->enemyData().mutantFlag;
}

// Its strength is lost with the first round in which its wearer strikes and fells nobody.
static SkillHooks Conqueror()
{
    constexpr float idle = 0, fruitless = -1, victorious = 1;
    return {.BattlerStartNotify =
                Remember(idle).Then(Gain(State::九五至尊袍, {{AttributeType::DmgAddition, V1}})),
            .RoundEndNotify = When(Remembered <= fruitless, Lose(State::九五至尊袍)).Then(Remember(idle)),
            .KillNotify = Remember(victorious),
            .MakeBatchDamageNotify = When(!Remembered, Remember(fruitless))};
}

// A normal attack makes the arts of the next round stronger.
static SkillHooks GatheringWave()
{
    return {.BattlerStartNotify = Remember(0),
            .RoundStartNotify = When(Remembered, Gain(State::云鲛袍).Then(Remember(0))),
            .SkillWillStartNotify = Remember(!Art),
            .MakeDamageNotifyStep2 = Raise(If(Art && Stacks(State::云鲛袍), V1))};
}

// Until the first round ends in which its wearer has struck, all hits that can be critical are.
static SkillHooks FirstStrike()
{
    return {.BattlerStartNotify = Gain(State::梦幻耳坠).Then(Remember(1)),
            .RoundEndNotify = When(!Remembered, Lose(State::梦幻耳坠)),
            .CriModify = If(Stacks(State::梦幻耳坠), 9999),
            .MakeBatchDamageNotify = Remember(0)};
}

static void ComeBack(const Event& at)
{
    GameBattler& owner = at.subject;
    if (owner.animator)
        Effect("药品道具/恢复1", owner.animator->Owner(), owner.templateData->centerOffset);
    MakeHpRecoverIgnoreDeath(owner, owner,
                             at.skill.Value1() + at.skill.Value2() * static_cast<float>(owner.GetMaxHp()));
}

static void CoolSooner(GameSkill& skill, GameSkill& used, GameBattler&)
{
    if (used.currentCD >= 1 && stage::Random::Float(0, 1) < skill.Value1())
        used.currentCD = std::max(Round(static_cast<float>(used.currentCD) - skill.Value2()), 0);
}

static void PayRage(GameSkill& skill, GameSkill& used, GameBattler& owner)
{
    const bool harms = used.skillData->effectType == SkillEffectType::Attack;
    const int cost = Truncate(skill.Value1() * static_cast<float>(used.RP()));
    const int paid = harms && owner.GetRp() >= cost ? cost : 0;
    owner.ReduceRp(paid);
    skill.tempValue = static_cast<float>(paid);
}

static GameActor* Hero()
{
    if (const BattleField* field = BattleField::Current())
        for (GameActor* actor : field->aliveActorList)
            if (actor->index == CharacterIndex::zud)
                return actor;
    return nullptr;
}

// By this mark, the hero's 五灵诀 finds the pendant's wearer, to strengthen them when he is hit.
static void MarkHero(GameSkill&, GameBattler& owner)
{
    if (GameActor* hero = Hero())
        hero->AddState(State::南宫琳的吊坠标记, 1, &owner);
}

static void StirHero(GameSkill& skill, Blow&)
{
    static const Deed stir = GainRage(V1).Then(Gain(State::南宫琳的吊坠, {{AttributeType::AtkAddition, V2}}));
    if (GameActor* hero = Hero())
        stir(skill, *hero);
}

static float CentreStone(const GameBattler& owner, AttributeType type)
{
    const auto* actor = dynamic_cast<const GameActor*>(&owner);
    const GameItem* stone = actor ? actor->SoulStoneSlotList().front().soulStone.get() : nullptr;
    return stone ? stone->GetExtraAttr(type) : 0;
}

static SkillHooks CentreStoneAgain()
{
    SkillHooks hooks;
    for (const AttributeType type : Members<AttributeType>())
        hooks.GetExtraAttr.push_back({type, [type](const GameSkill&, const GameBattler& owner)
                                      {
                                          return CentreStone(owner, type);
                                      }});
    return hooks;
}

static SkillHooks GrowsByKills(AttributeType type, Formula condition)
{
    return {.GetExtraAttr = {{type, Gathered}},
            .GetExtraDesString = TellGathered("当前已增加"),
            .KillNotify = When(condition, Gather(V2))};
}

SkillFamily MythEquipment()
{
    using enum SkillIndex;
    using enum AttributeType;
    using enum DamageType;
    using enum TargetType;
    const Formula mutant([](const Occasion& at) -> float { return IsMutant(at.subject); });
    const Formula inDungeon([](const Occasion&) -> float { return GameParty::InSecretPlace(); });
    const Formula comrade([](const Occasion& at) -> float
                          { return at.subject.CheckCanEffectBattler(FriendExceptSelf, *at.other); });
    const Formula doses = Stacks(State::耐药性);
    const Formula besiegers = Other(Count(Enemy, Distance <= 1));
    const Deed afterglow = Gain(State::流彩金乌坠, {{DmgAddition, V2}, {DmgReduce, V3}});
    return {
        {狴犴神兽甲, {.MakeDamageNotifyStep1 = Add(Physics, If(WithEffects, V1 * Attack))}},
        {鳄鳞妖甲, {.MakeDamageNotifyStep1 = Add(Physics, V1 * Attack)}},
        {青云袍, OnceARound(AddStrongest(V1 * Attack), Art)},
        {真灵宝甲, {.MakeDamageNotifyStep2 = Raise(V1 * Cooldown)}},
        {红莲战甲,
         {.GetExtraAttr = {{AtkAddition, If(HpRate >= V1, V2)}, {DefAddition, If(HpRate < V1, V3)}}}},
        {青木藤甲, {.MakeDamageNotifyStep2 = BehindShields}},
        {洪荒魔甲, {.MakeDamageNotifyStep2 = Raise(If(Other(Graded(EnemyGrade::Elite)), V1))}},
        {圣煌袍, {.MakeDamageNotifyStep2 = Raise(If(Other(Graded(EnemyGrade::BOSS)), V1))}},
        {魔鹰战甲, {.MakeDamageNotifyStep2 = Raise(If(Other(mutant), V1))}},
        {曦月袍, {.MakeDamageNotifyStep2 = Raise(If(Ultimate, V1))}},
        {扶桑神袍, {.MakeDamageNotifyStep2 = Raise(OnlyTarget)}},
        {九五至尊袍, Conqueror()},
        {金葵宝甲,
         {.MakeDamageNotifyStep2 = Raise(If(HpRate >= Other(HpRate), V1)),
          .WillInjuredNotify = Raise(If(Other(HpRate) < HpRate, -V2))}},
        {云鲛袍, GatheringWave()},
        {玄冰寒铁甲, {.AfterInjuredNotify = ToOther(Gain(State::玄冰寒铁甲, {{DefAddition, V1}}))}},
        {天魔甲,
         {.BattlerDeathNotify = When(
              comrade, Gain(State::天魔甲, {{HpRecoverBase, V1}, {AtkAddition, V2}, {DefAddition, V3}}))}},
        {麒麟宝甲, {.GetExtraAttr = {{DmgAddition, V1 * Rage}}}},
        {素问袍, {.GetExtraAttr = {{HpRecoverBase, V3 * doses}}, .BattlerStartNotify = GainTolerance}},
        {仙灵宝衣, {.HpReduce = When(Ready && !HpRate, Deed(ComeBack).Then(SpendForGood))}},
        {罗刹炼狱甲,
         {.BattlerStartNotify =
              Gain(State::罗刹炼狱甲, {{AtkAddition, V1}, {DefAddition, V2}}, BrokenBonds)}},

        {梦幻耳坠, FirstStrike()},
        {柳叶金丝镯, OnceARound(AddStrongest(V1 * Its(&GameBattler::GetIgnoreDefBase)), Art)},
        {琉璃簪, {.SkillWillStartNotify = CoolSooner}},
        {虹云戒, {.MakeDamageNotifyStep2 = Raise(If(inDungeon, V1))}},
        {尘寰戒, {.MakeDamageNotifyStep2 = Raise(If(!inDungeon, V1))}},
        {清瑶碧影戒, {.MakeDamageNotifyStep2 = Raise(If(MpRate > V1, V2, If(MpRate > V3, V4)))}},
        {星月耳环, {.GetExtraAttr = {{MpCostAddition, V1}}, .MakeDamageNotifyStep2 = Raise(V2 * MpCost)}},
        {圣耀佛光坠, OnceARound(AddStrongest(V1 * Defence))},
        {万物之灵吊坠, {.AfterInjuredNotify = ToOther(Gain(State::万物之灵吊坠, {{HpRecoverBase, V1}}))}},
        {云海归元戒, {.SkillWillStartNotify = PayRage, .MakeDamageNotifyStep2 = Raise(Remembered * V2)}},
        {暖阳红玉戒,
         {.MakeDamageNotifyStep1 = AddPlain(Physics, V3 * Other(MaxLife)),
          .MakeDamageNotifyStep2 = Raise(V2 * Max(Rounded(V1 - TargetCount), 0))}},
        {摇光腾龙戒, {.MakeBatchDamageNotify = Gain(State::摇光腾龙戒, {{PhyDmgAddition, V1}})}},
        {恶鬼追魂项链, {.KillNotify = Gain(State::恶鬼追魂项链, {{AtkAddition, V1}})}},
        {天岚吊坠, {.GetExtraAttr = {{CriDmgBase, V2}}}},
        {流彩金乌坠, {.BeKilledNotify = ToOther(ToAll(Friend, Distance <= V1, afterglow))}},
        {神光戒,
         {.BattlerStartNotify = Aura(State::神光戒, V1, Friend, {{AtkAddition, V2}, {DefAddition, V3}})}},
        {灵枢戒, {.BattlerStartNotify = GainTolerance, .MakeDamageNotifyStep2 = Raise(V2 * doses)}},
        {南宫琳的吊坠, {.BattlerStartNotify = MarkHero, .AfterInjuredNotify = StirHero}},
        {冥府玉牌, CentreStoneAgain()},
        {天地乾坤镯, {.MakeDamageNotifyStep2 = Raise(If(besiegers >= 4, V2, V1 * besiegers))}},

        {噬魂饮血, GrowsByKills(HpExtra, 1)},
        {戮魂渴血, GrowsByKills(AtkExtra, Chance(V3))},
        {镇魂浴血, GrowsByKills(DefExtra, Chance(V3))},
        {守势如虹, {.GetExtraAttr = {{DmgAddition, Its(&GameBattler::GetAtkDmgReduce) / V1 * V2}}}},
        {守御之锋, {.GetExtraAttr = {{PhyDmgAddition, Its(&GameBattler::GetPhyDmgReduce) / V1 * V2}}}},
        {守御之术, {.GetExtraAttr = {{MagDmgAddition, Its(&GameBattler::GetMagDmgReduce) / V1 * V2}}}},
        {天陨磐石, OnceARound(Add(Real, V1 * Defence))},
        {天诛劫灭, {.MakeDamageNotifyStep2 = Raise(V1), .WillInjuredNotify = Raise(If(Chance(V2), V3))}},
        {流云断刃, {.GetExtraAttr = {{PhyDmgAddition, -V2}}, .MakeDamageNotifyStep2 = Raise(V1)}},
        {追风逐影, {.MakeDamageNotifyStep2 = Raise((Speed - 1) / V1 * V2)}},
        {沉渊撼岳, {.MakeDamageNotifyStep2 = Raise(If(Speed < V1, (V1 - Speed) / (V1 - 1) * V2))}},
        {血魄重华, {.MakeDamageNotifyStep2 = Raise(MaxLife / V1 * V2)}},
    };
}
