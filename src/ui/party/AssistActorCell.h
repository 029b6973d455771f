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

    // False if the place is locked; a toast then says where to unlock it.
    bool CheckOpen();

    // Called for a click, unless the place is locked.
    Action<> callback;

private:
    void OnMade() override;

    bool open = false;
};
