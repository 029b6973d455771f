#pragma once

#include "Drawn.h"

#include <vector>

namespace stage
{

// A line through points, in the object's own coordinates.
class Line : public Drawn
{
public:
    std::vector<Vec2> points;
    float width = 0.05f;
    Color color;

    void Draw(Painter& painter, const Affine& place) override;
};

} // namespace stage
