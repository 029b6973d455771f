#include "world/PathFindUtil.h"

#include "world/events/GameEventManager.h"

#include <algorithm>
#include <map>
#include <set>

namespace
{

struct PathGrid
{
    GridPos pos;
    int G = 0, H = 0; // steps from the start, and at least so many to the target

    // Of two tiles with the same G + H, the one nearer to the target is tried first.
    bool operator<(const PathGrid& other) const
    {
        return std::tuple(G + H, H, pos) < std::tuple(other.G + other.H, other.H, other.pos);
    }
};

int CalculateDis(GridPos from, GridPos to)
{
    return std::abs(to.x - from.x) + std::abs(to.y - from.y);
}

PathFindUtil::Route GetSuccessPath(const std::map<GridPos, GridPos>& previousGrid, GridPos start, GridPos end)
{
    PathFindUtil::Route route;
    for (GridPos at = end; at != start; at = previousGrid.at(at))
        route.push_back(at);
    std::ranges::reverse(route);
    return route;
}

} // namespace

std::optional<PathFindUtil::Route> PathFindUtil::startFindPath(GridPos startPos, GridPos targetPos,
                                                               int maxMovePoint,
                                                               FunctionRef<bool(GridPos)> canStand,
                                                               bool findNearestPos)
{
    if (startPos == targetPos)
        return Route{};
    const GridPos off = targetPos - startPos;
    if (std::max(std::abs(off.x), std::abs(off.y)) > maxMovePoint ||
        (!canStand(targetPos) && !findNearestPos))
        return std::nullopt;

    PathGrid nearest{startPos, 0, CalculateDis(startPos, targetPos)};
    std::set<PathGrid> open{nearest};
    std::map<GridPos, GridPos> previousGrid{{startPos, startPos}};
    while (!open.empty())
    {
        const PathGrid grid = open.extract(open.begin()).value();
        if (grid.H < nearest.H)
            nearest = grid;
        if (grid.G == maxMovePoint)
            continue;
        for (const GridPos step : {GridPos{0, -1}, {0, 1}, {1, 0}, {-1, 0}})
        {
            const GridPos next = grid.pos + step;
            if (previousGrid.contains(next) || !canStand(next))
                continue;
            previousGrid[next] = grid.pos;
            if (next == targetPos)
                return GetSuccessPath(previousGrid, startPos, next);
            if (GameEventManager::checkPassable(next))
                open.insert({next, grid.G + 1, CalculateDis(next, targetPos)});
        }
    }
    return findNearestPos ? std::optional(GetSuccessPath(previousGrid, startPos, nearest.pos)) : std::nullopt;
}
