#pragma once

#include "Geometry.h"
#include "foundation/GridPos.h"
#include "foundation/Numbers.h"

// Converts between the world map's tiles and positions in its scene, where a tile is one unit wide.
class WorldMapItem
{
public:
    // The tile's middle, at its depth.
    static stage::Vec3 GetPosWithTilemapLocation(GridPos pos)
    {
        const float y = static_cast<float>(pos.y) + 0.5f;
        return {static_cast<float>(pos.x) + 0.5f, y, GetPosZ(y)};
    }
    // The tile at this position; on the edge between two, the one with the even number.
    static GridPos GetPosInTilemap(stage::Vec2 position)
    {
        return {Round(position.x - 0.5f), Round(position.y - 0.5f)};
    }
    // What stands further south is nearer.
    static float GetPosZ(float posY) { return posY * 0.001f; }
};
