#pragma once

#include "foundation/telling/Script.h"

#include "world/events/FixedEvent.h"

// The great events of the story, each on its tile of the world map, and what they share.
class SpecialEvent : public FixedEvent
{
public:
    SpecialEvent(GridPos pos_, SpecialEventIndex index_) : FixedEvent(pos_), index(index_) {}

    const SpecialEventIndex index;

    // None has a story yet, so none shows or blocks. Its tile keeps random events away all the same.
    bool isActive() const override { return false; }

    // The end of the game: its settlement, a last word, and the laurels of its difficulty.
    static void ShowGamePassEvent();
    // Scores the run; the script goes on when the player has seen it. Defined beside the screen.
    static Reply<bool> ShowSettlement();
};
