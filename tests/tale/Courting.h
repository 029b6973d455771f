#pragma once

#include "config/Names.h"

#include <vector>

class Player;

// Somebody who is to be won with presents.
struct Suit
{
    CityIndex place{};
    CharacterIndex who{};
    ItemIndex present{};
    int favor = 0; // that is wanted; 0 for what a companion needs to join, or anybody else to be a friend
    bool inHall = false;
};

// Each day he buys the presents and calls on them all in this order, until all think well enough of him.
void Court(Player& you, std::vector<Suit> suits);
// They must be present, and must join.
void Invite(Player& you, CharacterIndex who);
