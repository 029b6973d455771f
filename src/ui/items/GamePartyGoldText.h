#pragma once

#include "Component.h"
#include "foundation/Listeners.h"

// Sits on a label and keeps it at the party's gold.
class GamePartyGoldText : public stage::Component
{
private:
    void OnMade() override;
    void OnDestroyed() override { goldChangeAction.reset(); }
    Listeners<int>::Listening goldChangeAction;
};
