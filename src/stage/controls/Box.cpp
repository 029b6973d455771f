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
        Guarded("resizing", Owner().name, std::function(resized));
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
    tiedAt = Owner().position;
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
    if (tied == Tied::Waiting)
        Settle(now);
    else if (knowsIt && now != before)
        Follow(before, now);
}

// The first place and size. A position that code has set since Tie is kept, except along a stretched axis.
void Box::Settle(const Rect& parent)
{
    tied = Tied::Yes;
    const Vec2 stretch = anchors.most - anchors.least;
    Vec2 newSize = size, at = Owner().position;
    if (at == tiedAt)
        at = AnchorPoint(anchors, pivot, parent) + anchors.offset;
    if (stretch.x != 0)
    {
        newSize.x = stretch.x * parent.width - anchors.left - anchors.right;
        at.x = parent.x + anchors.least.x * parent.width + anchors.left + pivot.x * newSize.x;
    }
    if (stretch.y != 0)
    {
        newSize.y = stretch.y * parent.height - anchors.bottom - anchors.top;
        at.y = parent.y + anchors.least.y * parent.height + anchors.bottom + pivot.y * newSize.y;
    }
    Owner().position = {at, Owner().position.z};
    SetSize(newSize);
}

void Box::Follow(const Rect& before, const Rect& now)
{
    const Vec2 stretch = anchors.most - anchors.least;
    const Vec2 moved = AnchorPoint(anchors, pivot, now) - AnchorPoint(anchors, pivot, before);
    Owner().position = Owner().position + Vec3(moved);
    SetSize(
        {size.x + stretch.x * (now.width - before.width), size.y + stretch.y * (now.height - before.height)});
}

void Box::PullChildren()
{
    // By index, since the `resized` callbacks of children may add and remove children.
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
