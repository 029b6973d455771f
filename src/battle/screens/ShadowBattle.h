#pragma once

#include "Component.h"
#include "Routine.h"
#include "config/Names.h"
#include "foundation/Action.h"

class PuppetStage;

// A battle told as a play within the play: both sides cross their blades, and the party wins. The player only
// watches.
class ShadowBattle : public stage::Component
{
private:
    void OnMade() override;
    void OnStart() override;
    void OnDestroyed() override;
    stage::Routine Play();

    PuppetStage* puppets = nullptr;
    std::vector<std::string> party, enemies;
};
