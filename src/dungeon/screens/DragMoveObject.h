#pragma once

#include "Component.h"
#include "Geometry.h"

namespace stage
{
class Camera;
}

// The view of a dungeon. It never leaves the outline, and rests at 0 along an axis on which all of that fits.
class DragMoveObject : public stage::Component
{
public:
    explicit DragMoveObject(stage::Rect outline_) : outline(outline_) {}

    stage::Camera& View() const { return *mainCamera; }
    void moveFollowObject(stage::Vec2 to);
    // By a way of the pointer, in units of the canvas.
    void Drag(stage::Vec2 moved);
    // Glides just far enough to show what lies around this point, and back to a height at which seven rows
    // lie clear of the bars as soon as it can.
    void BringIntoView(stage::Vec2 point);

private:
    void OnMade() override;
    void OnFrame() override;
    stage::Vec2 Confined(stage::Vec2 middle) const;

    const stage::Rect outline;
    stage::Camera* mainCamera = nullptr;
    stage::Vec2 goal;
};
