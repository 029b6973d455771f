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

ScrollView& ScrollBar::View() const
{
    return *Owner().FindAbove<ScrollView>();
}

float ScrollBar::HandleShare() const
{
    const float gone = View().Overflow().y, open = View().Viewport().Get<Box>().Size().y;
    return gone > 0 ? std::max(shortest, open / (open + gone)) : 1;
}

float ScrollBar::PointerHeight() const
{
    const Box& box = Owner().Get<Box>();
    return (box.ToLocal(Input::Pointer()).y - box.Local().y) / box.Size().y;
}

// A press beside the handle brings it there.
bool ScrollBar::OnPress(int button)
{
    const float share = HandleShare();
    if (button != 0 || share >= 1)
        return false;
    const float at = PointerHeight();
    if (const float low = View().Position().y * (1 - share); at < low || at > low + share)
        View().SetPosition({0, std::clamp((at - share / 2) / (1 - share), 0.f, 1.f)});
    grip = at - View().Position().y * (1 - share);
    return true;
}

// The handle stays under the pointer, at the place where it was taken.
void ScrollBar::OnDrag(Vec2)
{
    if (const float share = HandleShare(); share < 1)
        View().SetPosition({0, std::clamp((PointerHeight() - grip) / (1 - share), 0.f, 1.f)});
}

void ScrollBar::Draw(Painter& painter, const Affine& place)
{
    const float share = HandleShare();
    if (share >= 1)
        return;
    Rect rect = Owner().Get<Box>().Local();
    painter.Fill(place, rect, groove);
    rect.y += View().Position().y * (1 - share) * rect.height;
    rect.height *= share;
    painter.Fill(place, rect, Pointer::Holds(*this) || UnderKeys() == this ? held : handle);
}

} // namespace stage
