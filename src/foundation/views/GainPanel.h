#pragma once

#include "Routine.h"

// Something that shows the party what it has won, found or bought. Whoever leaves the run meanwhile has seen
// it, so it is theirs.
class GainPanel
{
public:
    // Goes on as the player would. False if there is nothing to take.
    virtual bool TakeAsRead() = 0;
    // Until none that shows has anything left.
    static void TakeAllAsRead();

protected:
    // For one that comes by itself, upon players whose hands are still at something else: until they have
    // paused, or gone on for so long that they must mean it.
    static stage::Routine HandsPause();
    ~GainPanel() = default;
};
