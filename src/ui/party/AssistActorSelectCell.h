#pragma once

#include "Component.h"
#include "foundation/Action.h"

class GameActor;

// Somebody who could assist: portrait, name and bonds.
class AssistActorSelectCell : public stage::Component
{
public:
    void ShowGameActor(GameActor& actor);

    Action<GameActor&> selectCallback;

private:
    void OnMade() override;

    GameActor* gameActor = nullptr;
};
