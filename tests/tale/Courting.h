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

// Each day he buys the presents and calls on them in this order, until the companions would join and the
// others are friends. He stays where he has made the last call.
void Court(Player& you, std::vector<Courtship> courtships);
// Asks somebody who is here to join. They must agree.
void Invite(Player& you, CharacterIndex who);
