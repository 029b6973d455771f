#pragma once

#include "Box.h"
#include "Drawn.h"

#include <functional>
#include <vector>

namespace stage
{

// A sheet of controls over the whole view: 3840 × 2160 units with the origin in the middle and y upwards,
// whatever the window's size. Its object's tree is drawn in order, children over their parents. A canvas may
// lie within another one, as the open list of a dropdown does: boxes around it neither clip nor tint it. Its
// `order` must be no lower than the outer one's, or it lies beneath that.
class Canvas : public Layer
{
public:
    // Above the cameras' views of the world, unless told otherwise.
    Canvas() { order = 1; }

    static constexpr Vec2 size{3840, 2160};
    static Vec2 FromWindow(Vec2 pixels);
    static Vec2 ToWindow(Vec2 units);

    // Keeps the pointer from everything beneath this canvas.
    bool modal = false;
    // A modal canvas lies over this one.
    bool Covered() const;
    // Called when a control beneath this canvas is pressed, before that control gets the press.
    std::function<void()> pressedBeneath;

    void Paint(Painter& painter) override;
    // Those that show, in the order in which they are painted.
    static std::vector<Canvas*> All();

private:
    void OnMade() override;
    void OnShown() override;
    void OnHidden() override;
    void OnLateFrame() override;
};

} // namespace stage
