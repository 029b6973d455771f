#pragma once

#include "Component.h"
#include "foundation/Listeners.h"

namespace stage
{
class Figure;
}

// What is seen of the party on the world map: its leader in a red ring and a pool of light, or in the boat.
class AvatarFigure : public stage::Component
{
public:
    static constexpr const char* layout = "Prefab/UI/大地图/行人";

    // The leader faces as the party does, and stands still in the boat.
    void Show(bool walking, bool onBoard);

private:
    void OnMade() override;
    void OnDestroyed() override { characterSortCallback.reset(); }
    void RefreshTeamLeader();

    stage::Figure* figure = nullptr;
    stage::Object *body = nullptr, *boat = nullptr, *ring = nullptr, *shadow = nullptr;
    Listeners<>::Listening characterSortCallback;
};
