#pragma once

#include "Component.h"
#include "foundation/ShortcutKeyManager.h"

// A place that nobody has painted yet. It says so, and lets the run be saved and left.
class PlainScene : public stage::Component
{
private:
    void OnMade() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroyed() override;

    InputHandler input;
};
