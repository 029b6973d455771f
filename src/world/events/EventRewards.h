#pragma once

#include "config/Names.h"
#include "foundation/telling/GameRewards.h"

// What the finds and chests of the world map hold. Each call draws anew; what the tables don't know is empty.
class EventRewards
{
public:
    static GameRewards MakeFindRewards(GameEventType find);
    // Of a chest that chance has put there. Only its level counts, not its grade.
    static GameRewards MakeChestRewards(GameEventType chest);
    // What a chest with a fixed place on the map holds.
    static GameRewards MakeChestRewards(MapFixedEventType chest);
};
