#pragma once

#include <vector>

class GameActor;
class GameItem;
class Player;

// The help that the run allows itself in place of many hours of fighting: the developer menu's levels, and
// its equipment for all who fight. It also lights the stars that he has earned, and fills the line-up.
void GrowStrong(Player& you);

// For each affix of a piece that somebody wears, 1 if they would fight better with the spare's.
std::vector<int> BetterAffixes(const GameItem& spare, GameItem& worn, const GameActor& fighter);
