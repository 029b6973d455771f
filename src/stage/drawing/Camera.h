#pragma once

#include "Drawn.h"
#include "Picture.h"

#include <optional>

namespace stage
{

// Shows the world: everything drawn that doesn't lie among controls, the deepest first. It looks at its own
// object's place or follows another.
class Camera : public Layer
{
public:
    // The first camera whose object is showing, or nullptr.
    static Camera* Main();

    // Half the height that it sees, in units.
    float halfHeight = 5;
    // While this object exists, the camera's own object moves along with it.
    Handle<Object> follow;
    // The view stays inside this part of the world, or is centred on it where the part is smaller.
    std::optional<Rect> bounds;
    // Recolours all that it shows.
    HueShift hueShift;

    // The part of the world in the window's view.
    Rect Seen() const;
    Vec2 ToWorld(Vec2 windowPixels) const;
    Vec2 ToWindow(Vec2 world) const;

    void Paint(Painter& painter) override;

private:
    void OnLateFrame() override;
    Rect Seen(Vec2 target) const;
};

} // namespace stage
