#pragma once

#include "Component.h"
#include "foundation/Listeners.h"

#include <optional>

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
    void RefreshTeamLeader();
    void Sail(bool onBoard);

    stage::Figure* figure = nullptr;
    stage::Object *body = nullptr, *boat = nullptr, *ring = nullptr, *shadow = nullptr;
    std::optional<float> afloat; // how far the boat has faded in, 0 to 1; nothing before the first Show
    Listeners<>::Listening characterSortCallback;
};
