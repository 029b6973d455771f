#pragma once

#include "Component.h"
#include "Geometry.h"

namespace stage
{

class Painter;

// A component that can be seen, in the world or among controls alike.
class Drawn : public Component
{
public:
    // `place` carries the object's own coordinates to target pixels.
    virtual void Draw(Painter& painter, const Affine& place) = 0;
};

// A whole layer of the picture: a camera's view of the world, a canvas of controls. The stage paints all that
// show, the lowest order first.
class Layer : public Component
{
public:
    virtual void Paint(Painter& painter) = 0;
    int order = 0;
};

} // namespace stage
