#pragma once

#include "config/Names.h"

#include <vector>

class Player;

// Somebody who is to be won with presents.
struct Courtship
{
    CityIndex place{};
    CharacterIndex who{};
    ItemIndex present{};
    bool inHall = false;
};

// Each day he buys the presents and calls on them all in this order, until the companions would join and
// the others are friends. He ends with the last one whom he has called on.
void Court(Player& you, std::vector<Courtship> courtships);
// They must be present, and must join.
void Invite(Player& you, CharacterIndex who);
