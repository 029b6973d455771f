#include "Bout.h"
#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"
#include "config/registries/SkillConfig.h"

#include <gtest/gtest.h>

using enum SkillIndex;

class ItemSkills : public testing::Test
{
protected:
    ItemSkills() { patient.data.battlerAttribute.hpBase = 10000; }

    void Give(SkillIndex item)
    {
        *user.GetSkillList().front() = GameSkill(item);
        ASSERT_TRUE(bout.Perform(user, patient.currentPos));
    }
    bool TakeOnTheRoad(SkillIndex item)
    {
        GameSkill skill(item);
        const auto& use = skill.skillData->hooks.UseOutsideBattle;
        return use && use(skill, patient);
    }

    stage::Driver driver;
    Bout bout;
    Fighter& user = bout.Caster({驱毒丸});
    Fighter& patient = bout.Add({1, 0}, {}, true);
};

TEST_F(ItemSkills, PotionsHealLessWithEveryDose)
{
    const struct
    {
        SkillIndex potion;
        int tolerance, healed, toleranceAfter;
    } cases[] = {{回血低级1, 0, 300, 4}, {回血高级5, 3, 4060, 5}, {回血高级5, 12, 0, 14}};
    for (const auto& c : cases)
    {
        patient.SetHp(1);
        patient.removeState(StateIndex::耐药性);
        patient.AddState(StateIndex::耐药性, c.tolerance);
        Give(c.potion);
        EXPECT_EQ(patient.GetHp(), 1 + c.healed);
        EXPECT_EQ(patient.GetStateCount(StateIndex::耐药性), c.toleranceAfter);
    }
    patient.SetMp(0);
    Give(回蓝1);
    EXPECT_EQ(patient.GetMp(), 400);
}

TEST_F(ItemSkills, TheHealersRobeBringsToleranceAndHalvesItsLoss)
{
    Fighter& robed = bout.Add({0, 1}, {素问袍}, true);
    const int recovery = robed.GetHpRecover();
    robed.NotifySkills(&SkillHooks::BattlerStartNotify, robed);
    EXPECT_EQ(robed.GetHpRecover(), recovery + 20);

    robed.SetHp(1);
    *user.GetSkillList().front() = GameSkill(回血低级1);
    ASSERT_TRUE(bout.Perform(user, robed.currentPos));
    const GameSkill potion(回血低级1);
    EXPECT_NEAR(robed.GetHp() - 1, 0.9f * (potion.Value1() + potion.Value2() * 1000), 1);
}

TEST_F(ItemSkills, WhatWasDrunkWearsOffTogetherAndWhatGearBringsStays)
{
    Fighter& robed = bout.Add({0, 1}, {素问袍, 灵枢戒}, true);
    robed.NotifySkills(&SkillHooks::BattlerStartNotify, robed);
    std::vector<int> counts;
    for (int round = 1; round <= 7; round++)
    {
        if (round == 1 || round == 3)
        {
            *user.GetSkillList().front() = GameSkill(回血低级1);
            ASSERT_TRUE(bout.Perform(user, robed.currentPos));
        }
        robed.UpdateStateRoundBeginOrEnd(true);
        counts.push_back(robed.GetStateCount(StateIndex::耐药性));
    }
    EXPECT_EQ(counts, (std::vector{9, 9, 13, 13, 13, 5, 5}));
    EXPECT_FALSE(robed.GetState(StateIndex::耐药性)->Passes());
}

TEST_F(ItemSkills, OnTheRoadOnlyPotionsWorkAndOnlyOnWhoNeedsThem)
{
    patient.RecoverAll();
    EXPECT_FALSE(TakeOnTheRoad(回血低级1));
    EXPECT_FALSE(TakeOnTheRoad(回蓝1));

    patient.SetHp(1);
    patient.SetMp(0);
    patient.AddState(StateIndex::神力符, {{AttributeType::RecoverAddition, 0.125f}});
    EXPECT_FALSE(TakeOnTheRoad(神力符1));
    EXPECT_TRUE(TakeOnTheRoad(回血低级1));
    EXPECT_TRUE(TakeOnTheRoad(回蓝1));
    EXPECT_EQ(patient.GetHp(), 338);
    EXPECT_EQ(patient.GetMp(), 450);
    EXPECT_FALSE(patient.GetState(StateIndex::耐药性));
}

TEST_F(ItemSkills, CuresTakePoisonAndWhatElseTheyPromise)
{
    const struct
    {
        SkillIndex cure;
        bool immune, freed;
    } cases[] = {
        {驱毒丸, false, false}, {御毒丹, true, false}, {甘露祛毒丸, true, false}, {净神花露, false, true}};
    for (const auto& c : cases)
    {
        SCOPED_TRACE(NameOf(c.cure));
        patient.stateList.clear();
        for (const StateIndex bane : {StateIndex::中毒, StateIndex::眩晕, StateIndex::嘲讽, StateIndex::灼烧})
            patient.AddState(bane);
        Give(c.cure);
        EXPECT_FALSE(patient.GetState(StateIndex::中毒));
        EXPECT_TRUE(patient.GetState(StateIndex::灼烧));
        EXPECT_EQ(patient.checkStateImmune(StateIndex::中毒), c.immune);
        EXPECT_EQ(patient.CanAct() && patient.Controllable(), c.freed);
    }
}

TEST_F(ItemSkills, OneTalismanTakesThePlaceOfAnother)
{
    Give(神力符1);
    const int strengthened = patient.GetAtk();
    EXPECT_GE(strengthened, 135);
    Give(神力符1);
    EXPECT_EQ(patient.GetAtk(), strengthened);
    Give(神御符1);
    EXPECT_EQ(patient.GetAtk(), 100);
    EXPECT_GE(patient.GetDef(), 30);
    Give(五灵符);
    EXPECT_EQ(patient.GetDef(), 0);
    EXPECT_EQ(patient.GetIceResist(), 25);
}

TEST_F(ItemSkills, ACastOnSeveralEndsOnce)
{
    SkillData shared = SkillConfig::GetSkillData(神怒符);
    shared.targetScope.value1 = 1;
    user.GetSkillList().front()->skillData = &shared;
    user.SetRp(0);
    patient.SetRp(0);
    bout.Begin(user, patient.currentPos);
    Bout::Pass(5);
    EXPECT_EQ(bout.ended, 1);
    EXPECT_EQ(user.GetRp() + patient.GetRp(), 100);
}
