#pragma once

#include "config/names/AttributeType.h"

#include <array>
#include <map>

struct StarDiskItem;

// The levels of a star chart. A node that isn't there has level 0.
using StarLevels = std::map<StarDiskIndex, int>;

// The nodes of the star chart, and what the party's chart adds to every companion's attributes.
class StarDiskManager
{
public:
    // Read on first use.
    static const std::map<StarDiskIndex, StarDiskItem>& StarItemDic();
    static int LevelOf(StarDiskIndex index, const StarLevels& levels);
    // Whether the nodes that it needs are high enough.
    static bool CheckEnable(StarDiskIndex index, const StarLevels& levels);

    static float GetAttributeValue(AttributeType type)
    {
        return attributeDic[static_cast<std::size_t>(type)];
    }
    // Sums the chart's bonuses anew. Call it after the party's star levels have changed.
    static void UpdateAttributeDic();

    static inline std::array<float, static_cast<std::size_t>(AttributeType::End)> attributeDic{};
};
