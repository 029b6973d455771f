#pragma once

#include "Component.h"
#include "Geometry.h"

namespace stage
{
class Camera;
}

// The view of a dungeon. It steps back until all lots lie between the panels. A layout too wide for that can
// be dragged sideways, until its outermost lots lie clear of the panels at the edge.
class DragMoveObject : public stage::Component
{
public:
    // Around the centres of the lots.
    explicit DragMoveObject(stage::Rect lots_) : lots(lots_) {}

    stage::Camera& View() const { return *mainCamera; }
    // The upper edge of the lots on the canvas, including the head of a figure on the top row.
    float TopOfLots() const;
    // Jumps to this point, as far as the view may go.
    void moveFollowObject(stage::Vec2 to);
    // Follows a movement of the pointer, in units of the canvas.
    void Drag(stage::Vec2 moved);
    // Glides just far enough to show what lies around this point.
    void BringIntoView(stage::Vec2 point);

private:
    void OnMade() override;
    void OnFrame() override;
    float PerCanvasUnit() const;
    stage::Vec2 Confined(float middle) const;

    const stage::Rect lots;
    stage::Camera* mainCamera = nullptr;
    stage::Vec2 goal;
};
