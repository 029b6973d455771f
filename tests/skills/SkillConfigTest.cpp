#include "config/registries/SkillConfig.h"
#include "Errors.h"
#include "Fighter.h"
#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"
#include "config/registries/StateConfig.h"

#include <gtest/gtest.h>

using enum SkillIndex;

TEST(SkillConfig, EverySkillOfThePartyHasItsFacts)
{
    const Errors errors;
    const SkillConfig readAgain;
    EXPECT_EQ(errors.said, std::vector<std::string>());

    int attacks = 0, techniques = 0, ultimates = 0, passives = 0;
    for (const SkillIndex index : Members<SkillIndex>())
    {
        const SkillData& skill = SkillConfig::GetSkillData(index);
        if (skill.description.empty())
            continue;
        const std::string text = GameSkill(index).GetDescription();
        EXPECT_EQ(text.find_first_of("V_"), text.npos) << text;
        EXPECT_EQ(skill.skillName.find("友方"), skill.skillName.npos);
        EXPECT_EQ(skill.skillName.find("敌人"), skill.skillName.npos);
        EXPECT_FALSE(skill.skillName.ends_with("一") || skill.skillName.ends_with("二")) << skill.skillName;
        int* const counts[] = {&attacks, &techniques, &ultimates, &passives};
        ++*counts[static_cast<int>(skill.skillType())];
    }
    EXPECT_GE(attacks, 15);
    EXPECT_GE(techniques, 25 + 31 + 116); // with those of items and foes
    EXPECT_GE(ultimates, 25);
    EXPECT_GE(passives, 88 + 83 + 262);
}

TEST(SkillConfig, NumbersGrowWithTheLevel)
{
    const struct
    {
        SkillIndex index;
        int level, rage, mp;
        float value1, value3;
    } cases[] = {
        {迅灵斩, 1, 15, 30, 1, 0.4f},  {迅灵斩, 4, 16, 35, 1, 0.544f},     {迅灵斩, 13, 21, 60, 1, 0.976f},
        {烈斧斩, 4, 13, 30, 1.04f, 0}, {烈斧斩, 5, 14, 35, 1.12f, 0},      {烈斧斩, 13, 18, 45, 1.76f, 0},
        {狂风术, 13, 0, 80, 2.86f, 0}, {踏锋浴血, 13, 46, 160, 1, 1.952f}, {天崩地裂_敌人, 9, 20, 30, 1, 0},
    };
    const Fighter caster;
    for (const auto& c : cases)
    {
        const GameSkill skill(c.index, c.level);
        SCOPED_TRACE(skill.Name() + " " + std::to_string(c.level));
        EXPECT_EQ(skill.RP(), c.rage);
        EXPECT_EQ(skill.GetMpCost(caster), c.mp);
        EXPECT_FLOAT_EQ(skill.Value1(), c.value1);
        EXPECT_FLOAT_EQ(skill.Value3(), c.value3);
    }
}

TEST(SkillConfig, TextsNameOtherSkillsAndStates)
{
    const auto description = [](SkillIndex index)
    {
        return GameSkill(index).GetDescription();
    };
    EXPECT_EQ(description(呼延昭二),
              "<color=#E25959>魔君</color>对敌人额外造成0.5%最大生命值的真实伤害，对BOSS伤害减半。");
    const std::string rounds = std::to_string(StateConfig::getStateData(StateIndex::浴血)->duration);
    EXPECT_TRUE(description(踏锋浴血).starts_with("使用后进入<color=#E25959>浴血</color>状态持续" + rounds +
                                                  "回合，随后"));
    EXPECT_EQ(description(和风), "使用技能攻击敌人时，恢复与敌方相邻的友方角色[20+2*等级+10%攻击力]生命值。");
    EXPECT_EQ(GameSkill(剑气斩).GetDescription(12), "挥出剑气对直线范围内敌人造成330%攻击力的物理伤害。");
}

TEST(SkillConfig, RowsOfOneSkillAreMergedHookByHook)
{
    const auto bonus = [](float value)
    {
        return [value](const GameSkill&, const GameBattler&)
        {
            return value;
        };
    };
    const auto nothing = [](auto&...) {};
    SkillHooks hooks{.GetExtraAttr = {{AttributeType::AtkExtra, bonus(1)}}, .KillNotify = nothing};
    EXPECT_TRUE(hooks.Merge({.GetExtraAttr = {{AttributeType::DefExtra, bonus(2)}}, .HpReduce = nothing}));
    EXPECT_TRUE(hooks.KillNotify && hooks.HpReduce);
    EXPECT_FALSE(hooks.Merge({.KillNotify = nothing}));
    EXPECT_FALSE(hooks.Merge({.GetExtraAttr = {{AttributeType::AtkExtra, bonus(3)}}}));
    EXPECT_EQ(hooks.GetExtraAttr.size(), 2u);
}
