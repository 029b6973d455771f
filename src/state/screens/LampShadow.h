#pragma once

#include "Drawn.h"
#include "Handle.h"

namespace stage
{
class Figure;
}

// The shadow that a lamp throws from a puppet onto the screen behind it. It lies on an object of its own,
// below the puppets.
class LampShadow : public stage::Drawn
{
public:
    explicit LampShadow(stage::Figure& figure_);
    // Where the lamp hangs, in units of the canvas, and how strong it is.
    stage::Vec2 lamp;
    float strength = 0.3f;

    void Draw(stage::Painter& painter, const stage::Affine& place) override;

private:
    stage::Handle<stage::Figure> figure;
};
