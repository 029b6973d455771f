#pragma once

#include "Routine.h"

// A panel that shows the party what it has won, found or bought. If the player leaves the run while it
// shows, it counts as confirmed, so that nothing is lost.
class GainPanel
{
public:
    // Confirms the panel, as the player would. False if it has nothing to take, or asks something that only
    // the player can answer.
    virtual bool TakeAsRead() = 0;
    // Confirms the panels that show, and those that then open.
    static void TakeAllAsRead();

protected:
    // For a panel that opens by itself, while the player may be pressing keys for something else: waits for
    // a pause in the input, but two seconds at most.
    static stage::Routine UntilInputPauses();
    ~GainPanel() = default;
};
