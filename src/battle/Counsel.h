#pragma once

#include "config/Names.h"

#include <string>
#include <vector>

class GameActor;

// What a beaten party is told.
namespace Counsel
{

struct Defeat
{
    std::vector<GameActor*> fighters, helpers; // those who assisted; with nullptr for an empty place
    std::vector<EnemyIndex> foes;
    std::size_t places = 0; // for fighters on this ground
    float behind = 0;       // by what share of their life the party was
    float lifeBrought = 1;  // into the fight, by those who fought
    float lifeLeft = 0;     // to those who fled
    int dosesBrought = 0;   // of medicine against wounds
    float poison = 0;       // what it took of them in a round, at the end
    std::string plan;       // that this ground asks for, if it has one
    float roundsAlone = 0;  // for which that takes somebody who stands alone; 0 if it takes nobody
};

// The doses in the bag that would give any of these fighters back a good part of their life.
int Doses(const std::vector<GameActor*>& fighters);

// The one thing that would help most. Whatever can be done at once, or with a visit, comes before what takes
// hours, and only what can win this fight is named. Whoever was crushed hears that first.
std::string After(const Defeat& defeat);

} // namespace Counsel
