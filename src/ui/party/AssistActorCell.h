#pragma once

#include "Component.h"
#include "foundation/Action.h"

class GameActor;

// One place for an assist: a head, empty, or locked.
class AssistActorCell : public stage::Component
{
public:
    // Nullptr for nobody.
    void ShowView(const GameActor* actor, bool unlock);

    // False for a locked one, which says where it is unlocked.
    bool Invite();

    // A click on it while it takes somebody.
    Action<> callback;

private:
    void OnMade() override;

    bool open = false;
};
