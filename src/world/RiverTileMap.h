#pragma once

#include "world/Land.h"

enum class RiverTileType
{
    None,
    River,    // can be crossed by boat
    DeepRiver // deep water and swamp: never crossed but on a bridge
};

// What the world map's water layer says of a tile. Outside the map there is none.
class RiverTileMap
{
public:
    static RiverTileType GetRiverTileType(GridPos pos)
    {
        const Land::Water water = Land::Get().At(pos).water;
        if (water == Land::Water::None)
            return RiverTileType::None;
        return water == Land::Water::浅水 ? RiverTileType::River : RiverTileType::DeepRiver;
    }
};
