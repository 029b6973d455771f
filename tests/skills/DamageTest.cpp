#include "skills/Damage.h"
#include "Fighter.h"
#include "battle/BattleField.h"
#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"

#include <gtest/gtest.h>

using enum DamageType;
using enum AttributeType;

TEST(Damage, TheFormula)
{
    const struct
    {
        const char* name;
        float damage;
        DamageType type;
        std::vector<AttributeEntry> attacker, target;
        int result;
    } cases[] = {
        {"armour", 100, Physics, {}, {{DefExtra, 100}}, 72},
        {"armour, pierced",
         100,
         Physics,
         {{IgnoreDefPercent, 0.5f}, {IgnoreDefBase, 50}},
         {{DefExtra, 100}},
         100},
        {"resisted", 100, Physics, {{PhyDmgAddition, 0.5f}}, {{PhyDmgReduce, 0.2f}}, 120},
        {"real ignores armour", 100, Real, {{DmgAddition, 0.5f}}, {{DefExtra, 900}}, 150},
        {"poison ignores armour",
         100,
         Poison,
         {{PoisonDmgAddition, 1}},
         {{PoisonDmgReduce, 0.25f}, {DefExtra, 900}},
         150},
        {"magic", 100, Magic, {{MagDmgAddition, 0.5f}, {PhyDmgAddition, 9}}, {}, 150},
        {"element", 100, Fire, {{FireStrengthen, 60}}, {{FireResist, 10}}, 150},
        {"element, resisted", 100, Ice, {}, {{IceResist, 120}}, 0},
        {"no strength", 100, Physics, {{AtkExtra, -100}}, {}, 0},
        {"worse than none", 100, Wind, {{AtkExtra, -300}}, {{DefExtra, 100}}, 0},
        {"no strength, real", 100, Real, {{AtkExtra, -100}}, {}, 100},
        {"role", 100, Real, {{RoleDmgAssassin, 0.2f}}, {{RoleDmgReduceAssassin, 0.5f}}, 60},
    };
    for (const auto& c : cases)
    {
        Fighter attacker, target;
        attacker.AddState(StateIndex::神力符, c.attacker);
        target.AddState(StateIndex::神力符, c.target);
        EXPECT_EQ(CalculateFinalDamage(c.damage, c.type, attacker, target), c.result) << c.name;
    }
}

TEST(Damage, SomeRolesFearOthers)
{
    const struct
    {
        BattlerRole attacker, target;
        std::vector<SkillIndex> attackerSkills, targetSkills;
        int result;
    } cases[] = {
        {BattlerRole::游侠, BattlerRole::侠客, {}, {}, 1150},
        {BattlerRole::刺客, BattlerRole::游侠, {}, {}, 1300},
        {BattlerRole::刺客, BattlerRole::游侠, {}, {SkillIndex::青冥宝甲}, 1000},
        {BattlerRole::铁卫, BattlerRole::术士, {}, {}, 900},
        {BattlerRole::铁卫, BattlerRole::术士, {SkillIndex::百战金甲}, {}, 1000},
    };
    for (const auto& c : cases)
    {
        Fighter attacker(c.attackerSkills), target(c.targetSkills);
        attacker.data.role = c.attacker;
        target.data.role = c.target;
        EXPECT_NEAR(CalculateFinalDamage(1000, Real, attacker, target), c.result, 1);
    }
}

class Exchange : public testing::Test
{
protected:
    // A skill that does what a test wants.
    GameSkill& Teach(Fighter& fighter, SkillHooks hooks, bool isAttack = false)
    {
        auto& data = taught.emplace_back(std::make_unique<SkillData>());
        data->isActive = data->isAttack = isAttack;
        data->hooks = std::move(hooks);
        GameSkill& skill = *fighter.GetSkillList().front();
        skill.skillData = data.get();
        return skill;
    }

    Fighter attacker{{SkillIndex::舍身}}, target{{SkillIndex::舍身}, false};
    std::vector<std::unique_ptr<SkillData>> taught;
};

TEST_F(Exchange, EverybodyHasTheirSayInOrder)
{
    BattleField field;
    std::string order;
    const auto note = [&](const char* name)
    {
        return [&order, name](auto&...)
        {
            order += std::string(order.empty() ? "" : " ") + name;
        };
    };
    GameSkill& strike = Teach(attacker, {.MakeDamageNotifyStep1 = note("step1"),
                                         .MakeDamageNotifyStep2 = note("step2"),
                                         .AfterMakeDamageNotify = note("after"),
                                         .KillNotify = note("kill"),
                                         .MakeBatchDamageNotify = note("batch")});
    Teach(target, {.WillInjuredNotify = note("will"),
                   .AfterInjuredNotify = note("injured"),
                   .BeKilledNotify = note("killed"),
                   .HpReduce = note("reduce")});
    MakeBatchDamage(attacker, strike, {&target}, {{600}});
    EXPECT_EQ(order, "step1 step2 will reduce after injured batch");
    order.clear();
    MakeBatchDamage(attacker, strike, {&target}, {{600}});
    EXPECT_EQ(order, "step1 step2 will reduce after injured killed kill batch");
    order.clear();
    MakeBatchDamage(attacker, strike, {&target}, {{600}});
    EXPECT_EQ(order, "step1 step2 will reduce after injured batch");
    ASSERT_EQ(attacker.combatStatistics.killList.size(), 1u);
    EXPECT_EQ(attacker.combatStatistics.killList.front().Get(), &target);
    EXPECT_EQ(attacker.combatStatistics.damage, 1800);
    EXPECT_EQ(target.combatStatistics.hurt, 1800);

    order.clear();
    MakeBatchDamage(attacker, strike, {}, {{600}});
    EXPECT_EQ(order, "");
}

TEST_F(Exchange, OneDeathIsToldOnce)
{
    int kills = 0;
    GameSkill& thunder =
        Teach(attacker, {.AfterMakeDamageNotify =
                             [](GameSkill& skill, Blow& blow)
                         {
                             if (blow.damageInfo.triggerEffect)
                                 MakeBatchDamage(blow.attacker, skill, {&blow.target}, {{900}});
                         },
                         .KillNotify =
                             [&](GameSkill&, Blow&)
                         {
                             kills++;
                         }});
    MakeBatchDamage(attacker, thunder, {&target}, {{500}}, {.triggerEffect = true});
    EXPECT_TRUE(target.IsDead());
    EXPECT_EQ(kills, 1);
    EXPECT_EQ(attacker.combatStatistics.killList.size(), 1u);
}

TEST_F(Exchange, CriticalHitsMultiplyWhatArrives)
{
    GameSkill& strike = Teach(attacker, {.CriModify = [](const GameSkill&, const Blow&)
                                         {
                                             return 1.f;
                                         }});
    attacker.data.battlerAttribute.criDmgBase = 0.5f;
    MakeBatchDamage(attacker, strike, {&target}, {{40.9f}, {32.9f, Real}});
    EXPECT_EQ(target.combatStatistics.hurt, 108);
    MakeBatchDamage(attacker, strike, {&target}, {{40.9f}}, {.canCri = false});
    EXPECT_EQ(target.combatStatistics.hurt, 148);
}

TEST_F(Exchange, BlockAndShields)
{
    GameSkill& strike = Teach(attacker, {});
    const auto hurt = [&](float damage, BatchRules rules = {})
    {
        target.combatStatistics = {};
        MakeBatchDamage(attacker, strike, {&target}, {{damage, Real}}, rules);
        return target.combatStatistics.hurt;
    };
    target.data.battlerAttribute.damageBlock = 30;
    EXPECT_EQ(hurt(100), 70);
    EXPECT_EQ(hurt(100, {.ignoreDmgBlock = true}), 100);
    EXPECT_EQ(hurt(20), 1);
    target.data.battlerAttribute.damageBlock = 0;

    target.AddState(StateIndex::勇往无前护盾, 50);
    target.AddState(StateIndex::寒霜护盾, 1);
    EXPECT_EQ(hurt(300), 0);
    EXPECT_EQ(hurt(20), 0);
    EXPECT_EQ(target.GetStateCount(StateIndex::勇往无前护盾), 30);
    EXPECT_EQ(hurt(80), 50);
    EXPECT_EQ(target.GetState(StateIndex::勇往无前护盾), nullptr);
}

TEST_F(Exchange, AttacksAndSkillsHaveBonusesOfTheirOwn)
{
    attacker.AddState(StateIndex::神力符, {{AtkDmgAddition, 0.5f}, {SkillDmgAddition, 1}});
    target.AddState(StateIndex::神力符, {{AtkDmgReduce, 0.2f}, {SkillDmgReduce, 0.5f}});
    const struct
    {
        SkillIndex index;
        int hurt;
    } cases[] = {{SkillIndex::普攻剑, 120},
                 {SkillIndex::剑气斩, 100},
                 {SkillIndex::踏锋浴血, 150},
                 {SkillIndex::紫电, 200}};
    for (const auto& c : cases)
    {
        GameSkill skill(c.index);
        target.combatStatistics = {};
        MakeBatchDamage(attacker, skill, {&target}, {{100, Real}});
        EXPECT_EQ(target.combatStatistics.hurt, c.hurt) << skill.Name();
    }
}

TEST_F(Exchange, RemediesReachTheLiving)
{
    target.SetHp(100);
    target.AddState(StateIndex::神力符, {{RecoverAddition, 0.5f}});
    MakeHpRecover(attacker, target, 33);
    EXPECT_EQ(target.GetHp(), 149);
    EXPECT_EQ(attacker.combatStatistics.treat, 49);
    target.SetHp(0);
    MakeHpRecover(attacker, target, 100);
    EXPECT_TRUE(target.IsDead());
    MakeHpRecoverIgnoreDeath(attacker, target, 100);
    EXPECT_EQ(target.GetHp(), 150);
}
