#include "Box.h"

#include "Canvas.h"
#include "Guarded.h"

namespace stage
{

namespace
{

// The point of the parent's rectangle that the pivot keeps its distance to.
Vec2 AnchorPoint(const Box::Anchors& anchors, Vec2 pivot, const Rect& parent)
{
    const Vec2 share{anchors.least.x + (anchors.most.x - anchors.least.x) * pivot.x,
                     anchors.least.y + (anchors.most.y - anchors.least.y) * pivot.y};
    return {parent.x + share.x * parent.width, parent.y + share.y * parent.height};
}

} // namespace

void Box::SetSize(Vec2 to)
{
    if (size == to)
        return;
    size = to;
    PullChildren();
    if (resized)
        Guarded("resizing", Owner().name, resized);
}

void Box::SetLength(Axis axis, float length)
{
    SetSize(axis == Axis::Across ? Vec2{length, size.y} : Vec2{size.x, length});
}

void Box::SetPivot(Vec2 to)
{
    if (pivot == to)
        return;
    pivot = to;
    PullChildren();
}

void Box::Tie(const Anchors& to)
{
    anchors = to;
    tied = Tied::Waiting;
    FollowParent();
}

void Box::FollowParent()
{
    Box* parent = tied != Tied::No && Owner().Parent() ? Owner().Parent()->Find<Box>() : nullptr;
    if (!parent)
        return;
    const Rect before = followedRect, now = parent->Local();
    const bool knowsIt = followed.Get() == parent;
    followed = parent;
    followedRect = now;
    Vec3& position = Owner().position;
    const Vec2 stretch = anchors.most - anchors.least;
    if (tied == Tied::Waiting)
    {
        tied = Tied::Yes;
        Vec2 newSize = size;
        Vec2 at = AnchorPoint(anchors, pivot, now) + anchors.offset;
        if (stretch.x != 0)
        {
            newSize.x = stretch.x * now.width - anchors.left - anchors.right;
            at.x = now.x + anchors.least.x * now.width + anchors.left + pivot.x * newSize.x;
        }
        if (stretch.y != 0)
        {
            newSize.y = stretch.y * now.height - anchors.bottom - anchors.top;
            at.y = now.y + anchors.least.y * now.height + anchors.bottom + pivot.y * newSize.y;
        }
        position = {at, position.z};
        SetSize(newSize);
    }
    else if (knowsIt && now != before)
    {
        const Vec2 moved = AnchorPoint(anchors, pivot, now) - AnchorPoint(anchors, pivot, before);
        position = {position.x + moved.x, position.y + moved.y, position.z};
        SetSize({size.x + stretch.x * (now.width - before.width),
                 size.y + stretch.y * (now.height - before.height)});
    }
}

void Box::PullChildren()
{
    // Who listens to sizes may add and remove children.
    for (std::size_t i = 0; i < Owner().Children().size(); ++i)
        if (Box* box = Owner().Children()[i]->Find<Box>())
            box->FollowParent();
}

Vec3 Box::SceneCentre() const
{
    return {Owner().Place()(Local().Centre()), Owner().Depth()};
}

Vec2 Box::ToLocal(Vec2 windowPixels) const
{
    return Owner().Place().Inverse()(Canvas::FromWindow(windowPixels));
}

bool Box::UnderPoint(Vec2 windowPixels) const
{
    return Local().Contains(ToLocal(windowPixels));
}

} // namespace stage
