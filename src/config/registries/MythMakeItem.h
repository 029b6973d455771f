#pragma once

#include "config/ItemCount.h"

#include <vector>

// A recipe of myth crafting: a row of myth_recipes.tsv.
struct MythMakeItem
{
    ItemIndex itemIndex = none<ItemIndex>;
    std::vector<ItemCount> materialList;

    static const std::vector<MythMakeItem>& MythMakeItemList();
};
