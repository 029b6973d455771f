#pragma once

#include "Component.h"
#include "Geometry.h"

// A line of the star chart: a thin box with its pivot at the left end.
class StraightLine : public stage::Component
{
public:
    void SetStraightLine(stage::Vec2 start, stage::Vec2 target);
};
