#include "Fighter.h"
#include "battle/BattleField.h"
#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"
#include "skills/Damage.h"

#include <gtest/gtest.h>

using enum SkillIndex;
using enum AttributeType;

// What companions know, as it shows in their attributes and blows.

TEST(PartyPassives, ShowInTheAttributes)
{
    using Get = float (*)(const GameBattler&);
    const struct
    {
        const char* name;
        std::vector<SkillIndex> skills;
        std::vector<AttributeEntry> bonuses;
        int hp;
        Get get;
        float result;
    } cases[] = {
        {"doubled chance", {残月}, {{CriBase, 0.3f}}, 1000, [](auto& b) { return b.GetCri(); }, 0.6f},
        {"halved force", {残月}, {}, 1000, [](auto& b) { return b.GetCriDmg(); }, 1.25f},
        {"piercing", {飞羽}, {}, 1000, [](auto& b) { return b.GetIgnoreDefPercent(); }, 0.2f},
        {"piercing more", {飞羽, 洛羽三}, {}, 1000, [](auto& b) { return b.GetIgnoreDefPercent(); }, 0.45f},
        {"rain",
         {细雨, 沈清雨三},
         {{MpRecoverBase, 20}},
         1000,
         [](auto& b) { return b.GetMagDmgAddition(); },
         0.2f},
        {"dew", {晨露}, {{HpRecoverBase, 30}}, 1000, [](auto& b) { return float(b.GetAtk()); }, 130},
        {"more dew",
         {晨露, 封玲露二},
         {{HpRecoverBase, 30}},
         1000,
         [](auto& b) { return float(b.GetAtk()); },
         160},
        {"wind and fire",
         {顾梦瑶三},
         {{WindStrengthen, 50}},
         1000,
         [](auto& b) { return float(b.GetFireStrengthen()); },
         30},
        {"beyond certain",
         {凛月二},
         {{CriBase, 1.35f}},
         1000,
         [](auto& b) { return b.GetPhyDmgAddition(); },
         0.35f},
        {"not certain", {凛月二}, {{CriBase, 0.9f}}, 1000, [](auto& b) { return b.GetPhyDmgAddition(); }, 0},
        {"half alive", {唐果一}, {}, 500, [](auto& b) { return b.GetCriDmg(); }, 1.5f},
        {"less than half", {唐果一}, {}, 499, [](auto& b) { return b.GetCriDmg(); }, 1.9f},
        {"lost life", {封玲露三}, {}, 760, [](auto& b) { return float(b.GetHpRecover()); }, 3},
        {"unhurried",
         {苏七七三},
         {{AtkSpd, 0.99f}},
         1000,
         [](auto& b) { return b.GetSkillDmgAddition(); },
         0.3f},
        {"hurried", {苏七七三}, {{AtkSpd, 1}}, 1000, [](auto& b) { return b.GetSkillDmgAddition(); }, 0},
    };
    for (const auto& c : cases)
    {
        Fighter fighter(c.skills);
        fighter.AddState(StateIndex::神力符, c.bonuses);
        fighter.SetHp(c.hp);
        EXPECT_NEAR(c.get(fighter), c.result, 1e-5f) << c.name;
    }
}

TEST(PartyPassives, SwordIntentPiercesEverythingInTheEnd)
{
    Fighter fighter({萧凌云三});
    fighter.AddState(StateIndex::剑意, 20);
    fighter.AddState(StateIndex::剑意释放, 10);
    EXPECT_FLOAT_EQ(fighter.GetIgnoreDefPercent(), 1);
    EXPECT_FLOAT_EQ(fighter.GetCriDmg(), 1.5f + 2.4f);
}

TEST(PartyPassives, APendantRemembersItsGiver)
{
    Fighter hero({五灵诀}), enemy({普攻剑}, false), stranger;
    auto giver = std::make_unique<Fighter>(std::vector{南宫琳的吊坠});
    SkillData pendant;
    pendant.valueLists[0].values = {7.5f};
    pendant.valueLists[1].values = {0.1f};
    giver->GetSkillList().front()->skillData = &pendant;

    const auto hurtHero = [&](GameBattler* caster)
    {
        hero.removeState(StateIndex::南宫琳的吊坠标记);
        hero.AddState(StateIndex::南宫琳的吊坠标记, 1, caster);
        GameSkill& attack = *enemy.GetAttackSkill();
        MakeBatchDamage(enemy, attack, {&hero}, {{10}});
    };
    const int rage = giver->GetRp();
    hurtHero(giver.get());
    EXPECT_EQ(giver->GetRp(), rage + 7);
    EXPECT_EQ(giver->GetAtk(), 110);

    hurtHero(&stranger);
    EXPECT_EQ(stranger.GetRp(), rage);
    hero.AddState(StateIndex::南宫琳的吊坠标记, 1, giver.get());
    giver.reset();
    MakeBatchDamage(enemy, *enemy.GetAttackSkill(), {&hero}, {{10}});
}

static std::int64_t Hit(Fighter& attacker, SkillIndex index, DamageType type, GameBattler& target)
{
    target.combatStatistics = {};
    GameSkill& skill = *attacker.GetSkill(index);
    MakeBatchDamage(attacker, skill, {&target}, {{100, type}});
    return target.combatStatistics.hurt;
}

TEST(PartySkills, WindFansTheFlames)
{
    Fighter mage({狂风术, 普攻风}), fanning({狂风术, 顾梦瑶一}), target({}, false);
    EXPECT_EQ(Hit(mage, 狂风术, DamageType::Wind, target), 100);
    target.AddState(StateIndex::灼烧, 3);
    EXPECT_EQ(Hit(mage, 狂风术, DamageType::Wind, target), 140);
    EXPECT_EQ(Hit(mage, 普攻风, DamageType::Wind, target), 100);
    EXPECT_EQ(Hit(fanning, 狂风术, DamageType::Wind, target), 100 + 96);
}

TEST(PartySkills, TheMoonMarkServesEveryBlow)
{
    Fighter assassin({孤月斩, 普攻匕首}), target({}, false);
    target.AddState(StateIndex::月痕);
    EXPECT_EQ(Hit(assassin, 普攻匕首, DamageType::Physics, target), 120);
}

TEST(PartySkills, Estimates)
{
    Fighter caster, target({}, false);
    caster.data.battlerAttribute.atkSpd = 1.6f;
    caster.SetHp(600);
    target.currentPos = {2, 0};
    const struct
    {
        SkillIndex index;
        int damage;
    } cases[] = {
        {普攻剑, 100},       {普攻毒, 60},  {迅灵斩, 400}, {五灵剑阵, 800}, {月舞, 500},
        {孤月斩, 88},        {烈斧斩, 160}, {剑气斩, 150}, {狮吼功, 350},   {血斧斩, 420},
        {轮回斩, 240 + 200}, {天雷咒, 200}, {狂风术, 130},
    };
    for (const auto& c : cases)
        EXPECT_NEAR(GameSkill(c.index).EstimateAttackDamage(caster, target), c.damage, 1) << NameOf(c.index);

    // The estimate counts a bolt at close range as a blow with the staff, which fire resistance doesn't stop.
    target.AddState(StateIndex::神力符, {{FireResist, 100}});
    EXPECT_EQ(GameSkill(普攻火).EstimateAttackDamage(caster, target), 0);
    target.currentPos = {1, 1};
    EXPECT_EQ(GameSkill(普攻火).EstimateAttackDamage(caster, target), 100);
}
