#pragma once

#include "Handle.h"

#include <cstdint>
#include <vector>

class GameBattler;

// What a unit has done in this battle.
struct CombatStatistics
{
    std::int64_t damage = 0; // dealt
    std::int64_t hurt = 0;   // taken
    std::int64_t treat = 0;  // life restored, its own or that of others
    int deaths = 0;
    std::vector<stage::Handle<GameBattler>> killList;
};
