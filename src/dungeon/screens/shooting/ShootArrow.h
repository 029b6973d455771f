#pragma once

#include "Component.h"

class ShootGameManager;

// An arrow of the shooting game. It bursts every bag on its way, and goes back to the pool beyond the view.
class ShootArrow : public stage::Component
{
public:
    // It flies the way it points. When the last one has left the view, the game is over.
    void Launch(ShootGameManager& manager, bool last_);

private:
    void OnMade() override;
    void OnFrame() override;
    void SetLaunched(bool on);

    static constexpr float moveSpeed = 20;
    stage::Handle<ShootGameManager> shootGameManager;
    bool launched = false, last = false;
};
