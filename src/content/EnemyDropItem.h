#pragma once

#include "config/Names.h"

#include <string_view>
#include <vector>

// One of the items that a drop can turn out to be.
struct EnemyDropEntry
{
    ItemIndex itemIndex{};
    int count = 1;
    int weight = 10;
};

// Something a defeated enemy may leave behind: with this probability, exactly one of the entries.
struct EnemyDropItem
{
    float probability = 0;
    std::vector<EnemyDropEntry> dropEntries;
};

// As the tables write them: items with their count and weight, pools, and equipment of a level and
// grade, less some of it: "鼠胆x2*20 @赤金套 L2G4-狼牙指环".
bool ReadCell(std::string_view cell, std::vector<EnemyDropEntry>& entries);
// Each behind its chance: "0.4 鼠胆x2*20 五灵脂; 0.03 @赤金套".
bool ReadCell(std::string_view cell, std::vector<EnemyDropItem>& items);
