#include "battle/BattlePath.h"

#include "battle/BattleField.h"
#include "model/GameBattler.h"

#include <algorithm>
#include <optional>
#include <set>

using Node = BattlePath::Node;

// Spreads from a cell, ring by ring. `enter` gives the cost of reaching a neighbour from a node, or nothing
// if it is out of reach. The first way to a cell is the cheapest, since all steps that lead on cost the same.
// It stops when the newest node is the goal.
template <class Enter, class IsGoal>
static BattlePath::Scope Flood(GridPos start, Enter enter, IsGoal isGoal)
{
    BattlePath::Scope nodes{{start}};
    std::set<GridPos> reached{start};
    for (std::size_t from = 0; from < nodes.size(); from++)
        for (const GridPos step : BattleField::steps)
        {
            const GridPos pos = nodes[from].pos + step;
            const std::optional<int> cost = reached.contains(pos) ? std::nullopt : enter(nodes[from], pos);
            if (!cost)
                continue;
            reached.insert(pos);
            nodes.push_back({pos, *cost, from});
            if (isGoal(pos))
                return nodes;
        }
    return nodes;
}

BattlePath::Scope BattlePath::GetMoveScope(const GameBattler& battler, const BattleField& field)
{
    const int points = battler.GetMovePoint();
    const auto enter = [&](const Node& from, GridPos pos) -> std::optional<int>
    {
        if (from.G + BattleField::stepCost > points)
            return std::nullopt;
        const int cost = field.GetMovePointCost(pos, battler);
        if (cost < 1)
            return std::nullopt;
        return cost >= BattleField::MaxMoveCost ? points : from.G + cost;
    };
    return Flood(battler.roundStartPos, enter, [](GridPos) { return false; });
}

BattlePath::Path BattlePath::GetMovePath(const Scope& scope, GridPos targetPos)
{
    const auto target = std::ranges::find(scope, targetPos, &Node::pos);
    if (target == scope.end())
        return {};
    Path path;
    for (const Node* node = &*target; node != &scope.front(); node = &scope[node->previousGrid])
        path.push_back(node->pos);
    std::ranges::reverse(path);
    return path;
}

BattlePath::Path BattlePath::findPath(GridPos startPos, GridPos targetPos, const Scope& gridList)
{
    const auto enter = [&](const Node& from, GridPos pos)
    {
        const bool inside = std::ranges::find(gridList, pos, &Node::pos) != gridList.end();
        return inside ? std::optional(from.G + 1) : std::nullopt;
    };
    return GetMovePath(Flood(startPos, enter, [&](GridPos pos) { return pos == targetPos; }), targetPos);
}

BattlePath::Path BattlePath::FindNearestEnemyPath(const GameBattler& battler, const BattleField& field)
{
    const auto enter = [&](const Node& from, GridPos pos)
    {
        return from.G <= FindEnemyPathMax && field.PosPassable(pos) ? std::optional(from.G + 1)
                                                                    : std::nullopt;
    };
    const auto isGoal = [&](GridPos pos)
    {
        return field.TouchesOpponent(pos, battler);
    };
    const Scope searched = Flood(battler.roundStartPos, enter, isGoal);
    return isGoal(searched.back().pos) ? GetMovePath(searched, searched.back().pos) : Path{};
}
