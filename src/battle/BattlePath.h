#pragma once

#include "foundation/GridPos.h"

#include <vector>

class BattleField;
class GameBattler;

// The ways over a battle field. A path lists its cells from the first step to the last, without the start.
class BattlePath
{
public:
    using Path = std::vector<GridPos>;
    struct Node
    {
        GridPos pos;
        int G = 0;                    // what it costs to get here
        std::size_t previousGrid = 0; // the node before it, by its place in the list
    };
    // The start first.
    using Scope = std::vector<Node>;

    // All that a unit's move points reach from its `roundStartPos`, with the cells that it can only pass.
    // Whether it may move at all is not asked.
    static Scope GetMoveScope(const GameBattler& battler, const BattleField& field);
    // The cheapest way from a scope's start to one of its cells; empty for any other cell.
    static Path GetMovePath(const Scope& scope, GridPos targetPos);
    // The fewest steps between two cells of a scope without leaving it; empty if there is no such way.
    static Path findPath(GridPos startPos, GridPos targetPos, const Scope& gridList);
    // The way from a unit's `roundStartPos` to the nearest other cell beside an opponent. It heeds only
    // obstacles, not units or move points. Empty if there is none.
    static Path FindNearestEnemyPath(const GameBattler& battler, const BattleField& field);

private:
    static constexpr int FindEnemyPathMax = 50;
};
