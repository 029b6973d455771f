#pragma once

#include "Geometry.h"
#include "config/Names.h"

#include <optional>

// Makes one of the four directions out of what the player holds.
class Steering
{
public:
    // The bound keys, as -1, 0 or 1 on each axis.
    static stage::Vec2 Keys();
    // The same for a joystick: only the axis that is pushed further, if it is pushed far enough.
    static stage::Vec2 Stick(stage::Vec2 axes);

    // Of two axes the one that was pressed last counts, and the horizontal one if they came together.
    std::optional<Direction> Choose(stage::Vec2 held);

private:
    enum class PressResponse
    {
        Vertical,
        Horizontal
    };
    PressResponse pressResponse = PressResponse::Vertical;
    stage::Vec2 heldBefore;
};
