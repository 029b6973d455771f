#pragma once

#include <map>

// The fog over what the party hasn't seen of the world map.
class MaskTilemap
{
public:
    // By column, then by row.
    using Explored = std::map<int, std::map<int, bool>>;
    static inline Explored exploredDic;
};
