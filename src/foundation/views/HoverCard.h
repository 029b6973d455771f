#pragma once

#include "Component.h"

class Hover;

// A card with things that have tooltips, but at which the arrow keys don't stop. While the keys are on the
// card, the first of them counts as looked at; tab goes on to the next, and after the last to none.
class HoverCard : public stage::Component
{
public:
    // nullptr for none.
    const Hover* LookedAt() const;

private:
    void OnFrame() override;

    int turn = 0; // tabs since the keys came to the card
};
