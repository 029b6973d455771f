#include "Fighter.h"
#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"
#include "state/saves/SaveFields.h"

#include <gtest/gtest.h>

using enum SkillIndex;

TEST(GameSkill, LearnsByExperience)
{
    GameSkill skill(迅灵斩);
    EXPECT_EQ(skill.GetLevelUpValue(480 + 600), 2);
    skill.GainSkillExp(480 + 600 + 20, false);
    EXPECT_EQ(skill.level, 3);
    EXPECT_EQ(skill.exp, 20);
    EXPECT_EQ(skill.GetLevelUpValue(1179), 0);
    EXPECT_EQ(skill.GetLevelUpValue(1180), 1);

    const int rest = skill.GetMaxAvailableExp();
    skill.GainSkillExp(static_cast<float>(rest - 1), false);
    EXPECT_EQ(skill.level, 12);
    skill.GainSkillExp(1000, false);
    EXPECT_TRUE(skill.IsMaxLevel());
    EXPECT_EQ(skill.exp, 0);
    EXPECT_EQ(skill.GetMaxAvailableExp(), 0);

    GameSkill passive(五灵诀);
    passive.GainSkillExp(1000, false);
    EXPECT_EQ(passive.level, 1);
}

TEST(GameSkill, CostsWhatItsCasterPays)
{
    Fighter caster;
    const GameSkill skill(烈斧斩, 5); // 35
    caster.AddState(StateIndex::神力符, {{AttributeType::MpCostAddition, 0.5f}});
    EXPECT_EQ(skill.GetMpCost(caster), 52);
    caster.AddState(StateIndex::神力符, {{AttributeType::MpCostAddition, -1.5f}});
    EXPECT_EQ(skill.GetMpCost(caster), 0);
}

TEST(GameSkill, ReturnsFromASave)
{
    GameSkill skill(万剑诀, 7);
    skill.exp = 12.5f;
    skill.currentCD = 2;
    skill.tempValue = 3;
    const std::string text = SerializeObject(skill);
    EXPECT_EQ(text, R"({"level":7,"exp":12.5,"index":1003,"currentCD":2,"belongItem":null,"tempValue":3.0})");
    const auto loaded = DeserializeObject<GameSkill>(text);
    ASSERT_TRUE(loaded);
    EXPECT_EQ(SerializeObject(*loaded), text);
    EXPECT_EQ(loaded->skillData, skill.skillData);
}

TEST(GameSkill, KnowsWhoseShieldsReachFriends)
{
    const Fighter monk({狮吼功}), abbot({狮吼功, 戒空二});
    EXPECT_EQ(GameSkill(狮吼功).GetTargetType(nullptr), TargetType::Enemy);
    EXPECT_EQ(GameSkill(狮吼功).GetTargetType(&monk), TargetType::Enemy);
    EXPECT_EQ(GameSkill(狮吼功).GetTargetType(&abbot), TargetType::Both);
}
