#pragma once

#include "config/Names.h"

#include <map>

// What turns up in the areas of the world map, as area_events.tsv says.
class AreaEvents
{
public:
    // Draws a battle, a battle with the possessed, or a find. A type of area without a row only has a little
    // gold.
    static GameEventType Draw(RandomEventMgrType area);
    // The probability of each event, 0 to 1, by the table alone: prestige and the column `amongFoes` are left
    // out, and possessed foes count as ordinary ones.
    static std::map<GameEventType, float> Shares(RandomEventMgrType area);
    // The weight of a battle for the party's prestige level, where the region is meant for `baseLevel`.
    static int GetAdjustWeight(int weight, int baseLevel);
};
