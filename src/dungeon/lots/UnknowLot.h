#pragma once

#include "dungeon/SecretPlaceLot.h"

// What may happen on a lot of the kind 随机事件.
struct UnknowLotEvent
{
    UnknowLotType type;
    int weight;                       // 0 while it can't happen
    Script (*script)(SecretPlaceLot); // told once the party stands on the lot; none for 空地
};

// All of them, with their chances in this dungeon as the run stands now.
std::vector<UnknowLotEvent> UnknowLotEvents(SecretPlace place);
