#pragma once

#include "config/ItemCount.h"

#include <functional>
#include <vector>

enum class Coin
{
    Silver,
    Prestige
};

// Something in this street that makes one of the fighters stronger.
struct Bargain
{
    double gain = 0; // of the party's strength, for each coin
    int price = 0;
    std::vector<ItemCount> wares; // what the bag lacks for it
    std::function<void()> work;   // what to do with them; nothing if they are worn or eaten
};

// The best of those that cost no more than this; one without wares and work if there is none.
Bargain FindBargain(Coin coin, int mostPrice);
// How many of it the shops of this street have for silver, or the house of renown for prestige.
int InStock(ItemIndex item, Coin coin = Coin::Silver);
