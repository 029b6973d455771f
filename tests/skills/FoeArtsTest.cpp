#include "Bout.h"
#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"
#include "config/registries/EnemyConfig.h"
#include "config/registries/SkillConfig.h"
#include "skills/Cast.h"

#include <gtest/gtest.h>

using enum SkillIndex;

namespace
{

class FoeArts : public testing::Test
{
protected:
    stage::Driver driver{{480, 270}};
    Errors errors{stage::LogLevel::Warning};
    Bout bout;
};

} // namespace

TEST_F(FoeArts, EverySkillThatAnEnemyChoosesHasAPerformanceAndStaysAtItsLevel)
{
    for (const auto& [index, enemy] : EnemyConfig::GetEnemyDataDic())
        for (const SkillIndex known : enemy.skillIndexes)
            if (const SkillData& skill = SkillConfig::GetSkillData(known); skill.isActive)
                EXPECT_TRUE(skill.hooks.SkillStart && !skill.description.empty()) << NameOf(known);
    EXPECT_TRUE(GameSkill(二连击).IsMaxLevel());
}

TEST_F(FoeArts, AShieldPushesBackWhereThereIsRoom)
{
    Fighter &caster = bout.Caster({盾击_试炼}), &foe = bout.Foe({1, 0});
    foe.data.battlerAttribute.defBase = 100;
    ASSERT_TRUE(bout.Perform(caster, {1, 0}));
    EXPECT_EQ(bout.GetBattler({2, 0}), &foe);
    EXPECT_EQ(bout.GetBattler({1, 0}), nullptr);
    EXPECT_EQ(foe.animator->GetPosition(), Cast::Place({2, 0}));
    EXPECT_NEAR(foe.GetDef(), 70, 1);

    Fighter& before = bout.Foe({1, 0});
    ASSERT_TRUE(bout.Perform(caster, {1, 0}));
    EXPECT_EQ(bout.GetBattler({1, 0}), &before);
    EXPECT_EQ(bout.GetBattler({2, 0}), &foe);
}

TEST_F(FoeArts, AChargeSweepsItsWayAndTurnsBackFromATakenCell)
{
    Fighter &caster = bout.Caster({横冲雷}), &ally = bout.Add({1, 0}, {}, true);
    Fighter &between = bout.Foe({2, 0}), &aimed = bout.Foe({3, 0});
    ASSERT_TRUE(bout.Perform(caster, {3, 0}));
    EXPECT_NEAR(static_cast<double>(between.combatStatistics.hurt), 180, 1);
    EXPECT_EQ(ally.combatStatistics.hurt + aimed.combatStatistics.hurt, 0);
    EXPECT_EQ(bout.GetBattler({0, 0}), &caster);
    EXPECT_EQ(bout.GetBattler({3, 0}), &aimed);
}

TEST_F(FoeArts, ADiveEndsOnAFreeCell)
{
    Fighter &caster = bout.Caster({掠空刺风}), &foe = bout.Foe({3, 1});
    ASSERT_TRUE(bout.Perform(caster, {3, 0}));
    EXPECT_GT(foe.combatStatistics.hurt, 0);
    EXPECT_EQ(bout.GetBattler({3, 0}), &caster);
}

TEST_F(FoeArts, TheBashIsForTheAimedOneAndTheCleaveForAll)
{
    Fighter &caster = bout.Caster({魔族统领_盾劈}), &aimed = bout.Foe({1, 0}), &beside = bout.Foe({1, 1});
    ASSERT_TRUE(bout.Perform(caster, {1, 0}));
    EXPECT_EQ(aimed.combatStatistics.hurt, 90);
    EXPECT_EQ(beside.combatStatistics.hurt, 50);
}

TEST_F(FoeArts, TheBearsPawIsHeavierOnTheStunned)
{
    Fighter &caster = bout.Caster({熊王_猛拍}), &other = bout.Add({1, 1}, {普攻剑, 熊王_猛拍}, true);
    Fighter& foe = bout.Foe({1, 0});
    foe.AddState(StateIndex::眩晕);
    ASSERT_TRUE(bout.Perform(caster, {1, 0}));
    EXPECT_EQ(foe.combatStatistics.hurt, 225);
    ASSERT_TRUE(bout.Perform(other, {1, 0}));
    EXPECT_EQ(foe.combatStatistics.hurt, 325);
}

TEST_F(FoeArts, TheTrialArrowIsHeavierOnTheFirstInItsWay)
{
    Fighter &caster = bout.Caster({穿刺射击_试炼}), &near = bout.Foe({2, 0}), &far = bout.Foe({4, 0});
    ASSERT_TRUE(bout.Perform(caster, {4, 0}));
    EXPECT_EQ(near.combatStatistics.hurt, 375);
    EXPECT_EQ(far.combatStatistics.hurt, 150);
}

TEST_F(FoeArts, OnlyTheTrialRainPiercesABlock)
{
    Fighter &plain = bout.Caster({骷髅兵_乱射}), &trial = bout.Add({0, 1}, {乱射_试炼}, true);
    Fighter& foe = bout.Foe({3, 0});
    foe.AddState(StateIndex::皮糙肉厚, {{AttributeType::DamageBlock, 20}});
    ASSERT_TRUE(bout.Perform(plain, {3, 0}));
    EXPECT_EQ(foe.combatStatistics.hurt, 90);
    ASSERT_TRUE(bout.Perform(trial, {3, 0}));
    EXPECT_EQ(foe.combatStatistics.hurt, 90 + 150);
}

TEST_F(FoeArts, TheComputerReckonsWithStrokesAndElements)
{
    const Fighter &caster = bout.Caster({}), &foe = bout.Foe({1, 0});
    const std::pair<SkillIndex, float> cases[] = {
        {二连击, 160}, {鼠妖_乱射1, 150}, {跳劈火, 160}, {狮吼功_武僧, 130}, {烈火崩山, 80},
    };
    for (const auto& [index, damage] : cases)
        EXPECT_NEAR(GameSkill(index).EstimateAttackDamage(caster, foe), damage, 1) << NameOf(index);
}
