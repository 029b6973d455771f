#pragma once

#include "config/ItemCount.h"
#include "config/Names.h"
#include "model/GameItem.h"

#include <vector>

// What a finished run may leave to the next one: somebody who comes along, a kept piece, or things.
struct InheritObject
{
    CharacterIndex characterIndex = none<CharacterIndex>;
    GameItemPtr gameItem;
    std::vector<ItemCount> items;
    int cost = 0;
};

// An offer that was taken, and how often.
struct InheritData
{
    InheritObject inheritObject;
    unsigned count = 1;
};
