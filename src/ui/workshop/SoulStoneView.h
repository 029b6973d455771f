#pragma once

#include "Component.h"

class GameActor;
class SoulStoneSlotView;

// Somebody's sockets, what the stones in them give alone and together, and the button that raises their
// resonance.
class SoulStoneView : public stage::Component
{
public:
    void ReloadView();

    SoulStoneSlotView* stoneSlotView = nullptr; // set by the view itself

private:
    void OnMade() override;
    GameActor& Actor() const;
    void RaiseResonance();
};
