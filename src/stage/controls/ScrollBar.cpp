#include "ScrollBar.h"

#include "Box.h"
#include "Input.h"
#include "Painter.h"
#include "Pointer.h"
#include "ScrollView.h"

#include <algorithm>

namespace stage
{

namespace
{

constexpr float shortest = 0.08f; // of the bar
constexpr Color groove = Color::Hex(0x8a6a40, 0.22f), handle = Color::Hex(0xa07c48, 0.9f),
                held = Color::Hex(0xb03a2a, 0.8f);

} // namespace

float ScrollBar::HandleShare() const
{
    const auto* view = Owner().FindAbove<ScrollView>();
    if (!view)
        return 1;
    const Vec2 overflow = view->Overflow(), seen = view->Viewport().Get<Box>().Size();
    const float gone = flat ? overflow.x : overflow.y, open = flat ? seen.x : seen.y;
    return gone > 0 ? std::max(shortest, open / (open + gone)) : 1;
}

// A press beside the handle brings it there.
bool ScrollBar::OnPress(int button)
{
    auto* view = Owner().FindAbove<ScrollView>();
    const float share = HandleShare();
    if (button != 0 || share >= 1)
        return false;
    const Box& box = Owner().Get<Box>();
    const Rect rect = box.Local();
    const Vec2 point = box.ToLocal(Input::Pointer());
    const float at = flat ? (point.x - rect.x) / rect.width : (point.y - rect.y) / rect.height;
    Vec2 position = view->Position();
    float& moving = flat ? position.x : position.y;
    if (const float low = moving * (1 - share); at >= low && at <= low + share)
        return true;
    moving = std::clamp((at - share / 2) / (1 - share), 0.f, 1.f);
    view->SetPosition(position);
    return true;
}

void ScrollBar::OnDrag(Vec2 moved)
{
    auto* view = Owner().FindAbove<ScrollView>();
    const float share = HandleShare();
    if (!view || share >= 1)
        return;
    const Vec2 size = Owner().Get<Box>().Size();
    Vec2 position = view->Position();
    if (flat)
        position.x += moved.x / (size.x * (1 - share));
    else
        position.y += moved.y / (size.y * (1 - share));
    view->SetPosition(position);
}

void ScrollBar::Draw(Painter& painter, const Affine& place)
{
    const auto* view = Owner().FindAbove<ScrollView>();
    const float share = HandleShare();
    if (!view || share >= 1)
        return;
    Rect rect = Owner().Get<Box>().Local();
    painter.Fill(place, rect, groove);
    const Vec2 position = view->Position();
    if (flat)
    {
        rect.x += position.x * (1 - share) * rect.width;
        rect.width *= share;
    }
    else
    {
        rect.y += position.y * (1 - share) * rect.height;
        rect.height *= share;
    }
    painter.Fill(place, rect, Pointer::Holds(*this) || UnderKeys() == this ? held : handle);
}

} // namespace stage
