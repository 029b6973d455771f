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
    float behind = 0;       // the share of the foes' life left, less what those who fled could have taken
    float lifeBrought = 1;  // the share of their life that the fighters had at the start
    float lifeLeft = 0;     // the same at the end, if they fled
    int dosesBrought = 0;   // healing medicine in the bag at the start
    float poison = 0;       // the share of their life that it took in a round, at the end
    std::string plan;       // how to win on this ground; "" if that takes no plan
    float roundsAlone = 0;  // for which one fighter has to hold out alone there; 0 if nobody has to
};

// How many doses in the bag restore a good part of a fighter's life.
int Doses(const std::vector<GameActor*>& fighters);

// The one thing that would help most, in words for the player. Whatever can be done at once, or with a
// visit, comes before what takes hours. A party that has to grow stronger first is told so.
std::string After(const Defeat& defeat);

} // namespace Counsel
