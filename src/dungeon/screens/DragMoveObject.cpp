#include "dungeon/screens/DragMoveObject.h"

#include "Camera.h"
#include "Canvas.h"
#include "Time.h"
#include "dungeon/screens/LotView.h"

using namespace stage;

void DragMoveObject::OnMade()
{
    mainCamera = &Owner().Add<Camera>();
    mainCamera->size = 540 / LotView::pixelsPerUnit;
}

static float Within(float middle, float seen, float least, float extent)
{
    return seen > extent ? 0 : std::clamp(middle, least + seen / 2, least + extent - seen / 2);
}

Vec2 DragMoveObject::Confined(Vec2 middle) const
{
    const Rect seen = mainCamera->Seen();
    return {Within(middle.x, seen.width, outline.x, outline.width),
            Within(middle.y, seen.height, outline.y, outline.height)};
}

void DragMoveObject::moveFollowObject(Vec2 to)
{
    Owner().position = goal = Confined(to);
}

void DragMoveObject::Drag(Vec2 moved)
{
    moveFollowObject(Vec2(Owner().position) - moved * (2 * mainCamera->size / Canvas::size.y));
}

void DragMoveObject::BringIntoView(Vec2 point)
{
    constexpr Vec2 reach{5.5f, 3.2f}; // from the middle of the view
    constexpr float restingHeight = -0.2f;
    goal = Confined({std::clamp(goal.x, point.x - reach.x, point.x + reach.x),
                     std::clamp(restingHeight, point.y - reach.y, point.y + reach.y)});
}

void DragMoveObject::OnFrame()
{
    constexpr float pace = 7, nearEnough = 0.01f;
    const Vec2 left = goal - Vec2(Owner().position);
    Owner().position = left.Length() < nearEnough ? goal : goal - left * std::exp(-pace * Time::Frame());
}
