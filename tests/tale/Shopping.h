#pragma once

#include "config/Names.h"

#include <optional>

class Player;

// Into its street: by a charm if the party has been there, else on foot. Where there are shops he buys more
// charms.
void Visit(Player& you, CityIndex place);
// How many charms he can afford to use where he might also walk.
int CharmsToSpare(const Player& you);
// True if the place has a shop with so many of it at once.
bool Sells(CityIndex place, ItemIndex item, int count = 1);
// What the shops here ask for it, or its usual price if none has it.
int PriceHere(ItemIndex item);
// A city that the party has seen and whose shops have it, this one if it does; nothing if there is none.
std::optional<CityIndex> WhoSells(ItemIndex item);
// Goes to a shop and buys this item, until the bag holds so many.
void Provide(Player& you, ItemIndex item, int count);
// In a street with shops. Presents for all cost more than one straight run earns, so without `earns` he sells
// spare equipment from the developer menu until the purse holds this much, and something for the road.
void RaiseSilver(Player& you, int silver);
