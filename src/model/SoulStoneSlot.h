#pragma once

#include "model/GameItem.h"

// A socket for a soul stone.
struct SoulStoneSlot
{
    bool isOpen = false;
    GameItemPtr soulStone;

    // Changes the stone for one of the bag, or takes it out. Says so if it can't.
    void SetSoulStone(const GameItemPtr& newSoulStone);
};
