#pragma once

#include "config/Names.h"

#include <map>

// What turns up in the areas of the world map, as area_events.tsv says.
class AreaEvents
{
public:
    // A battle, a battle with the possessed, or a find. A type of area without a row has only small change.
    static GameEventType Draw(RandomEventMgrType area);
    // How likely each is, out of one; the possessed count as what they were.
    static std::map<GameEventType, float> Shares(RandomEventMgrType area);
    // The weight of a battle for the party's prestige level, where the region is meant for `baseLevel`.
    static int GetAdjustWeight(int weight, int baseLevel);
};
