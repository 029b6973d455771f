#pragma once

#include "world/Land.h"

// What the world map's block layer says of a tile. Outside the map nothing is painted.
class BlockTilemap
{
public:
    // True if no mountain, tree, wall or the like stands there. Ignores water. The game doesn't call it yet.
    static bool CheckPosPassable(GridPos pos) { return !Land::Get().At(pos).Blocked(); }
    static bool checkIsOnBridge(GridPos pos) { return Land::Get().At(pos).Bridge(); }
    // Whatever is painted on the layer keeps random events off: roads, fields and bridges too.
    static bool CheckPosCanCreateEvent(GridPos pos) { return Land::Get().At(pos).block == Land::Block::None; }
};
