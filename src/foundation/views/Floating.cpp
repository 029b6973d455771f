#include "foundation/views/Floating.h"

#include "Canvas.h"
#include "Layout.h"

using namespace stage;

namespace
{

constexpr Vec2 half{Canvas::size.x / 2, Canvas::size.y / 2};

Rect OnCanvas(const Box& box)
{
    const Vec2 centre = box.SceneCentre(), size = box.Owner().Place().Direction(box.Size());
    const float width = std::abs(size.x), height = std::abs(size.y);
    return {centre.x - width / 2, centre.y - height / 2, width, height};
}

Vec2 LaidOut(Box& frame)
{
    RebuildLayout(frame.Owner());
    return frame.Size();
}

void PutCorner(Box& frame, float left, float top)
{
    const Vec2 size = frame.Size(), pivot = frame.Pivot();
    left = std::max(std::min(left, half.x - size.x), -half.x);
    top = std::min(std::max(top, size.y - half.y), half.y);
    frame.Owner().position = {left + pivot.x * size.x, top - (1 - pivot.y) * size.y};
}

} // namespace

void Floating::PlaceBeside(Box& frame, const Box& control, const Box* spared)
{
    const Vec2 size = LaidOut(frame);
    const Rect at = OnCanvas(control);
    const float right = at.x + at.width, top = at.y + at.height;
    const float left = right + size.x > half.x ? at.x - size.x : right;
    const Rect keepOff = spared ? OnCanvas(*spared) : Rect{};
    const float edge = keepOff.x + keepOff.width;
    if (!spared || left >= edge || left + size.x <= keepOff.x)
        return PutCorner(frame, left, top);
    if (at.x >= edge)
        return PutCorner(frame, edge, at.y - size.y >= -half.y ? at.y : top + size.y);
    const float leftOfBoth = std::min(at.x, keepOff.x) - size.x;
    PutCorner(frame, leftOfBoth >= -half.x ? leftOfBoth : left, top);
}

void Floating::PlaceAbove(Box& frame, const Box& control)
{
    const Vec2 size = LaidOut(frame);
    const Rect at = OnCanvas(control);
    const float top = at.y + at.height + size.y;
    const bool fitsOver = top <= half.y, fitsUnder = at.y - size.y >= -half.y;
    if (!fitsOver && !fitsUnder)
        return PlaceBeside(frame, control);
    PutCorner(frame, at.Centre().x - size.x / 2, fitsOver ? top : at.y);
}

void Floating::PlaceOn(Box& frame, Vec2 point)
{
    const Vec2 size = LaidOut(frame);
    PutCorner(frame, point.x - size.x / 2, point.y + size.y);
}
