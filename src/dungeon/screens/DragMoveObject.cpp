#include "dungeon/screens/DragMoveObject.h"

#include "Camera.h"
#include "Canvas.h"
#include "Time.h"
#include "dungeon/screens/LotView.h"

using namespace stage;

// What the panels cover, in units of the canvas: boons, fighters and ring above, the menu bar below, the
// dungeon's name at the left and the handle of the task tips at the right edge.
constexpr float above = 212, below = 262, beside = 210;
constexpr float halfLot = 1, head = 0.3f; // of who stands on the top row

void DragMoveObject::OnMade()
{
    constexpr float nearest = 540 / LotView::pixelsPerUnit; // the lots' pictures at full size
    constexpr float farthest = 8.6f;                        // the lots' titles can still be read
    const float width = lots.width + 2 * halfLot, height = lots.height + 2 * halfLot + head;
    const float perCanvasUnit =
        std::max(width / (Canvas::size.x - 2 * beside), height / (Canvas::size.y - above - below));
    mainCamera = &Owner().Add<Camera>();
    mainCamera->halfHeight = std::clamp(perCanvasUnit * Canvas::size.y / 2, nearest, farthest);
}

float DragMoveObject::PerCanvasUnit() const
{
    return 2 * mainCamera->halfHeight / Canvas::size.y;
}

float DragMoveObject::TopOfLots() const
{
    return Canvas::FromWindow(mainCamera->ToWindow({0, lots.y + lots.height + halfLot + head})).y;
}

Vec2 DragMoveObject::Confined(float middle) const
{
    const float centre = lots.x + lots.width / 2;
    const float way = lots.width / 2 + halfLot + beside * PerCanvasUnit() - mainCamera->Seen().width / 2;
    return {way > 0 ? std::clamp(middle, centre - way, centre + way) : centre,
            lots.y + (lots.height + head) / 2 + (above - below) / 2 * PerCanvasUnit()};
}

void DragMoveObject::moveFollowObject(Vec2 to)
{
    Owner().position = goal = Confined(to.x);
}

void DragMoveObject::Drag(Vec2 moved)
{
    moveFollowObject(Vec2(Owner().position) - moved * PerCanvasUnit());
}

void DragMoveObject::BringIntoView(Vec2 point)
{
    constexpr float reach = 5.5f; // from the middle of the view
    goal = Confined(std::clamp(goal.x, point.x - reach, point.x + reach));
}

void DragMoveObject::OnFrame()
{
    constexpr float pace = 7, nearEnough = 0.01f;
    const Vec2 left = goal - Vec2(Owner().position);
    Owner().position =
        left.Length() < nearEnough ? goal : goal - left * std::exp(-pace * Time::FrameSeconds());
}
