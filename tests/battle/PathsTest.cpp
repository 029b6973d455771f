#include "battle/BattleField.h"
#include "battle/BattlePath.h"
#include "model/Unit.h"

#include <gtest/gtest.h>

#include <set>

namespace
{

using Path = BattlePath::Path;

class Paths : public testing::Test, public BattleField
{
protected:
    Paths()
    {
        walker.data.battlerAttribute.movePonit = 40;
        Place(walker, {0, 0}, Direction::Right);
    }
    bool PosPassable(GridPos pos) const override { return !walls.contains(pos); }
    BattlePath::Scope Reach() const { return BattlePath::GetMoveScope(walker, *this); }
    // -1 out of reach.
    int CostOf(GridPos pos) const
    {
        const auto scope = Reach();
        const auto node = std::ranges::find(scope, pos, &BattlePath::Node::pos);
        return node == scope.end() ? -1 : node->G;
    }

    std::set<GridPos> walls;
    Unit walker, ally, foe{1000, false};
};

TEST_F(Paths, EveryCellIsFoundAgainUnderItsCentre)
{
    for (int x = -9; x <= 9; x++)
        for (int y = -9; y <= 9; y++)
            EXPECT_EQ(GetPosInTilemap(GetPosWithTilemapLocation({x, y})), (GridPos{x, y}));
}

TEST_F(Paths, ObstaclesCostTheDetourAndFriendsNothing)
{
    EXPECT_EQ(Reach().size(), 41u);
    Place(ally, {1, 0}, Direction::Right);
    EXPECT_EQ(BattlePath::GetMovePath(Reach(), {2, 0}), (Path{{1, 0}, {2, 0}}));
    walls = {{0, 1}};
    EXPECT_EQ(CostOf({0, 2}), 40);
    EXPECT_EQ(CostOf({0, 3}), -1);
    EXPECT_EQ(BattlePath::GetMovePath(Reach(), {0, 3}), Path{});
}

TEST_F(Paths, AMoveEndsBesideAnOpponent)
{
    Place(foe, {2, 0}, Direction::Left);
    EXPECT_EQ(CostOf({1, 0}), 40);
    EXPECT_EQ(CostOf({2, 0}), -1);
    EXPECT_EQ(CostOf({2, 1}), 40);
    EXPECT_EQ(CostOf({3, 1}), -1);
    walker.data.battlerAttribute.movePonit = 25;
    EXPECT_EQ(CostOf({2, 1}), -1);
}

TEST_F(Paths, AWalkStaysInsideTheScope)
{
    walls = {{1, 1}};
    const auto scope = Reach();
    EXPECT_EQ(BattlePath::findPath({1, 0}, {0, 1}, scope), (Path{{0, 0}, {0, 1}}));
    EXPECT_EQ(BattlePath::findPath({1, 0}, {1, 0}, scope), Path{});
    EXPECT_EQ(BattlePath::findPath({1, 0}, {5, 0}, scope), Path{});
}

TEST_F(Paths, TheNearestOpponentIsSoughtForFiftyOneSteps)
{
    Place(foe, {52, 0}, Direction::Left);
    EXPECT_EQ(BattlePath::FindNearestEnemyPath(walker, *this).size(), 51u);
    Place(foe, {53, 0}, Direction::Left);
    EXPECT_EQ(BattlePath::FindNearestEnemyPath(walker, *this), Path{});
}

TEST_F(Paths, ANewcomerEvictsNobody)
{
    SetBattlerTilemapPos(ally, {3, 3});
    EXPECT_EQ(GetBattler({0, 0}), &walker);
}

} // namespace
