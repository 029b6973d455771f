#include "Unit.h"
#include "config/names/CharacterIndex.h"
#include "config/names/EnemyIndex.h"
#include "config/names/StateIndex.h"
#include "dungeon/SecretPlaceData.h"
#include "model/GameActor.h"
#include "model/GameEnemy.h"
#include "state/GamePartyData.h"
#include "state/PartyRecord.h"

#include <gtest/gtest.h>

using enum AttributeType;
using enum StateIndex;

TEST(Attributes, RecordAndBonusesAddUp)
{
    Unit unit;
    unit.data.battlerAttribute.hpAddition = 0.1f;
    unit.AddState(神力符, {{HpAddition, 0.2f}, {HpExtra, 55.9f}, {AtkExtra, -7}, {FullStrengthen, 10}});
    EXPECT_EQ(unit.GetMaxHp(), 1355); // the extra life is cut before the sum
    EXPECT_EQ(unit.GetAtk(), -7);
    EXPECT_EQ(unit.GetMaxMp(), 1); // nobody has none at all
    EXPECT_EQ(unit.GetMaxRp(), 100);
    EXPECT_EQ(unit.GetRpInitial(), 20);
    EXPECT_EQ(unit.GetIceStrengthen(), 10);
    EXPECT_FLOAT_EQ(unit.GetCriDmg(), 1.5f);

    unit.data.battlerAttribute.hpBase = 99'999'999;
    EXPECT_EQ(unit.GetMaxHp(), 99'999'999);
}

TEST(Attributes, StrongestElementIsTheFirstOfTheBest)
{
    Unit unit;
    StrengthPoint& points = unit.data.battlerAttribute.strengthPoint;
    points = {.windStrengthenPoint = 5, .fireStrengthenPoint = 9, .thunderStrengthenPoint = 9};
    EXPECT_EQ(unit.GetMaxStrengthenIndex(), 1);
    points.waterStrengthenPoint = 12;
    EXPECT_EQ(unit.GetMaxStrengthenIndex(), 4);
}

TEST(Attributes, ReductionsOfCompanionsStopAtHalfThoseOfEnemiesAtAll)
{
    GameActor actor(CharacterIndex::zud);
    GameEnemy enemy(EnemyIndex::野猪);
    for (GameBattler* unit : {static_cast<GameBattler*>(&actor), static_cast<GameBattler*>(&enemy)})
    {
        unit->AddState(神力符, {{PhyDmgReduce, 0.9f}, {PoisonDmgReduce, 0.4f}, {RoleDmgReduceTank, 0.8f}});
        unit->AddState(神御符, {{PhyDmgReduce, 1.5f}, {PoisonDmgReduce, 0.4f}, {RoleDmgReduceTank, 0.8f}});
    }
    EXPECT_FLOAT_EQ(actor.GetPhyDmgReduce(), 0.5f);
    EXPECT_FLOAT_EQ(actor.GetPoisonDmgReduce(), 0.64f);
    EXPECT_FLOAT_EQ(enemy.GetPhyDmgReduce(), 1);
    EXPECT_FLOAT_EQ(enemy.GetRoleDmgReduceTank(), 1.6f);
}

TEST(Life, BlowsStirUpRage)
{
    const Unit unit;
    const std::pair<float, int> cases[] = {{50, 1}, {250, 4}, {1000, 20}, {3000, 40}};
    for (const auto& [damage, rage] : cases)
        EXPECT_EQ(unit.GetDamageRp(damage), rage) << damage;
}

TEST(Life, WhatIsNotDeadlyLeavesALastBreath)
{
    Unit unit(100);
    unit.ChangeHp(-500, false);
    EXPECT_EQ(unit.GetHp(), 1);
    unit.ChangeHp(-500);
    EXPECT_TRUE(unit.IsDead());
}

TEST(Life, WhatAMaximumSinksBelowIsGoneOnceRead)
{
    Unit unit;
    unit.data.battlerAttribute.hpBase = 800;
    EXPECT_EQ(unit.GetHp(), 800);
    unit.data.battlerAttribute.hpBase = 1000;
    EXPECT_EQ(unit.GetHp(), 800);
}

TEST(Life, WoundsStayUntilADungeonIsLeft)
{
    Unit unit;
    unit.SetHp(0);
    GameParty::partyData->secretPlaceData = std::make_unique<SecretPlaceData>();
    unit.RecoverAll(false);
    EXPECT_EQ(unit.GetHp(), 1);
    GameParty::partyData->secretPlaceData.reset();
    unit.RecoverAll(false);
    EXPECT_EQ(unit.GetHp(), 1000);
}

TEST(Life, LossesAtTheStartOfATurnCanKill)
{
    Unit unit;
    unit.AddState(流血, {{HpRecoverBase, -600}});
    unit.RoundStartRecover();
    EXPECT_EQ(unit.GetHp(), 400);
    unit.RoundStartRecover();
    unit.RoundStartRecover();
    EXPECT_TRUE(unit.IsDead());
    EXPECT_EQ(unit.combatStatistics.treat, 0);
}
