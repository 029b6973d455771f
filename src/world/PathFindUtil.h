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

    // From the first step to the last, so empty if the target is the start. Nothing if there is no way of at
    // most `maxMovePoint` steps; with `findNearestPos`, the way that comes nearest. A target further off than
    // that along either axis never has a route.
    static std::optional<Route> startFindPath(GridPos startPos, GridPos targetPos, int maxMovePoint,
                                              FunctionRef<bool(GridPos)> canStand,
                                              bool findNearestPos = false);
};
