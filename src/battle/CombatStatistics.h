#pragma once

#include <vector>

class GameBattler;

// What a unit has done in this battle.
struct CombatStatistics
{
    int damage = 0;
    int hurt = 0;
    int treat = 0;
    std::vector<GameBattler*> killList;
};
