#pragma once

#include "config/ItemCount.h"

#include <vector>

// One of several things that chance may bring: "灵力精粹x3-5*20" is three to five pieces, with the weight 20
// among the others, and "灵力精粹*20" a single one. A cell without a weight is refused.
struct WeightedItem
{
    ItemIndex index{};
    int least = 1, most = 1;
    int weight = 0;

    // Item_null if there is nothing to draw from.
    static ItemCount OneOf(const std::vector<WeightedItem>& candidates);
};

bool ReadCell(std::string_view cell, WeightedItem& candidate);
