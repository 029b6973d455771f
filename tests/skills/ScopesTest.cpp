#include "Fighter.h"
#include "battle/BattleField.h"
#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"
#include "config/registries/SkillConfig.h"
#include "skills/SkillScopes.h"

#include <gtest/gtest.h>

using Cells = std::vector<GridPos>;
using enum CastingScopeType;

void PrintTo(const GridPos& cell, std::ostream* out)
{
    *out << "(" << cell.x << ", " << cell.y << ")";
}

TEST(Scopes, WhereASkillCanBeAimed)
{
    const struct
    {
        CastingScope scope;
        Cells cells; // seen from (5, 5)
    } cases[] = {
        {{Distance, 1, 1}, {{5, 4}, {4, 5}, {6, 5}, {5, 6}}},
        {{Distance, 0, 0}, {{5, 5}}},
        {{AllDirections, 1, 1}, {{4, 4}, {5, 4}, {6, 4}, {4, 5}, {6, 5}, {4, 6}, {5, 6}, {6, 6}}},
        {{StraightLine, 0, 1}, {{5, 5}, {6, 5}, {4, 5}, {5, 6}, {5, 4}}},
    };
    for (const auto& c : cases)
    {
        SkillData skill;
        skill.castingScope = c.scope;
        EXPECT_EQ(skill.GetCastingScope({5, 5}, nullptr), c.cells);
    }
}

TEST(Scopes, ARangeBeginsBeforeItsEnd)
{
    CastingScope scope;
    EXPECT_TRUE(ReadCell("5-10", scope));
    EXPECT_FALSE(ReadCell("10-5", scope));
}

TEST(Scopes, WhatASkillHits)
{
    using enum TargetScopeType;
    const Cells band{{1, -1}, {1, 0}, {1, 1}, {2, -1}, {2, 0}, {2, 1}, {3, -1}, {3, 0}, {3, 1}};
    const struct
    {
        TargetScope scope;
        GridPos aimed; // from (0, 0), with a reach of 1 to 3
        Cells cells;
    } cases[] = {
        {{TargetScopeType::Distance, 1}, {5, 5}, {{5, 4}, {4, 5}, {5, 5}, {6, 5}, {5, 6}}},
        {{Rectangle, 1, 0}, {5, 5}, {{4, 5}, {5, 5}, {6, 5}}},
        {{TargetScopeType::StraightLine, 0, 0, 1}, {2, 1}, band},
        {{TargetScopeType::StraightLine, 0, -1}, {0, -2}, {{0, -1}, {0, -2}}},
        {{TargetScopeType::StraightLine, 2, 4}, {-1, 0}, {{-2, 0}, {-3, 0}, {-4, 0}}},
        {{TargetScopeType::StraightLine}, {0, 0}, {}},
        {{Cross, 1}, {5, 5}, {}},
    };
    for (const auto& c : cases)
    {
        SkillData skill;
        skill.castingScope = {CastingScopeType::StraightLine, 1, 3};
        skill.targetScope = c.scope;
        EXPECT_EQ(skill.GetTargetScope(nullptr, {}, c.aimed), c.cells);
    }
}

TEST(Scopes, TheAimedCellMustHoldWhatTheSkillNeeds)
{
    Fighter caster, friendly, enemy({}, false);
    BattleField field;
    field.GetSquare({1, 0}).SetBattler(&friendly);
    field.GetSquare({2, 0}).SetBattler(&enemy);

    const auto hits = [&](TargetSquareType square, GridPos aimed, bool check = true)
    {
        SkillData skill;
        skill.targetSquareType = square;
        return !skill.GetTargetScope(&caster, {}, aimed, check).empty();
    };
    using enum TargetSquareType;
    EXPECT_TRUE(hits(Battler, {2, 0}));
    EXPECT_FALSE(hits(Battler, {1, 0}));
    EXPECT_FALSE(hits(Battler, {3, 0}));
    EXPECT_TRUE(hits(Battler, {3, 0}, false));
    EXPECT_TRUE(hits(Space, {3, 0}));
    EXPECT_FALSE(hits(Space, {2, 0}));
    EXPECT_TRUE(hits(Defualt, {1, 0}));
}

TEST(Scopes, OthersWidenNormalAttacks)
{
    SkillData longBow;
    longBow.changeMaxDistance = 1;
    Fighter archer({SkillIndex::普攻射箭, SkillIndex::飞羽});
    archer.GetSkill(SkillIndex::飞羽)->skillData = &longBow;
    const SkillData& shot = SkillConfig::GetSkillData(SkillIndex::普攻射箭);
    const SkillData& volley = SkillConfig::GetSkillData(SkillIndex::箭雨);
    EXPECT_EQ(shot.GetMaxCastingDistance(&archer), shot.GetMaxCastingDistance() + 1);
    EXPECT_EQ(volley.GetMaxCastingDistance(&archer), volley.GetMaxCastingDistance());

    const SkillData& sweep = SkillConfig::GetSkillData(SkillIndex::普攻岩刚);
    const auto width = sweep.GetTargetScope(&archer, {}, {1, 0}).size();
    archer.AddState(StateIndex::浴血);
    EXPECT_EQ(sweep.GetTargetScope(&archer, {}, {1, 0}).size(), 2 * width);
}
