#pragma once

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
    ~GainPanel() = default;
};
