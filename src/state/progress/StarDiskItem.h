#pragma once

#include "config/Names.h"
#include "model/AttributeEntry.h"

#include <string>
#include <vector>

// A node of the star chart. Nothing changes it while the game runs.
struct StarDiskItem
{
    StarDiskIndex index{};
    std::string abbrStr;   // written on the node
    int starPointCost = 1; // for each level
    int maxLevel = 1;
    // Of one level. The nodes that widen the line-up have none.
    std::vector<AttributeEntry> attributeEntries;
    // The nodes that it needs, and at which levels; 1 where none is named.
    std::vector<StarDiskIndex> previousIndexList;
    std::vector<int> unlockConditions;
    std::vector<StarDiskIndex> nextIndexList; // those that need it

    std::string Name() const { return std::string(NameOf(index)); }
    // The level that it needs of another node; 0 if it doesn't need that one.
    int RequiredLevel(StarDiskIndex previous) const;
    // A line for each node that it needs, or "无".
    std::string ConditionString() const;
};
