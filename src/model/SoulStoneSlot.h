#pragma once

#include "model/GameItem.h"

// A socket for a soul stone.
struct SoulStoneSlot
{
    bool isOpen = false;
    GameItemPtr soulStone;

    // Changes the stone for one from the bag, or takes it out; says so if it can't. Ask `isOpen` before: a
    // closed socket takes a stone too, which then gives nothing.
    void SetSoulStone(const GameItemPtr& newSoulStone);

    static constexpr auto SavedFields()
    {
        return Fields(Saved{"isOpen", &SoulStoneSlot::isOpen}, Saved{"soulStone", &SoulStoneSlot::soulStone});
    }
};
