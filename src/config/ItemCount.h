#pragma once

#include "config/Names.h"

// Some pieces of a kind: "强化石_2x20" in a table, or just "强化石_2".
struct ItemCount
{
    ItemIndex index = none<ItemIndex>;
    int count = 1;

    friend bool operator==(const ItemCount&, const ItemCount&) = default;
};

bool ReadCell(std::string_view cell, ItemCount& value);
