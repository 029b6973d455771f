#pragma once

#include "config/Names.h"
#include "foundation/telling/GameRewards.h"

// What the finds and chests of the world map hold. Each call draws anew; an unknown find or chest is empty.
class EventRewards
{
public:
    static GameRewards MakeFindRewards(GameEventType find);
    // What a random chest holds. Only its level counts, not its grade.
    static GameRewards MakeChestRewards(GameEventType chest);
    // What a chest with a fixed place on the map holds.
    static GameRewards MakeChestRewards(MapFixedEventType chest);
};
