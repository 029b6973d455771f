#pragma once

#include "foundation/FunctionRef.h"
#include "foundation/GridPos.h"

#include <optional>
#include <vector>

// Finds the party's way to a tile of the world map, in four directions. It goes round events that bar a tile,
// but may end on one.
class PathFindUtil
{
public:
    using Route = std::vector<GridPos>;

    // The tiles from the first step to the last; empty if the target is the start. If no way has at most
    // `maxMovePoint` steps: nothing, or with `findNearestPos` the way that comes nearest. Always nothing if
    // the target is further off than `maxMovePoint` along one axis.
    static std::optional<Route> startFindPath(GridPos startPos, GridPos targetPos, int maxMovePoint,
                                              FunctionRef<bool(GridPos)> canStand,
                                              bool findNearestPos = false);
};
