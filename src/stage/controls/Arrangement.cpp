#include "Arrangement.h"

namespace stage
{

std::vector<Box*> Arrangement::Things() const
{
    std::vector<Box*> things;
    for (const auto& child : Owner().Children())
        if (Box* box = child->Active() ? child->Find<Box>() : nullptr)
            things.push_back(box);
    return things;
}

float Arrangement::Padding(Axis axis) const
{
    return axis == Axis::Across ? padding.left + padding.right : padding.top + padding.bottom;
}

float Arrangement::Inner(Axis axis) const
{
    return Along(Owner().Find<Box>()->Size(), axis) - Padding(axis);
}

float Arrangement::Aligned(Axis axis, float length) const
{
    const int halves = axis == Axis::Across ? static_cast<int>(alignX) : static_cast<int>(alignY);
    const float edge = axis == Axis::Across ? padding.left : padding.top;
    return edge + (Inner(axis) - length) * static_cast<float>(halves) / 2;
}

void Arrangement::Arrange(Axis axis, bool anew)
{
    Arranged& last = arranged[static_cast<std::size_t>(axis)];
    const Rect own = Owner().Find<Box>()->Local();
    // Where slots are counted from.
    const float edge = axis == Axis::Across ? own.x : own.y + own.height;
    std::vector<Slot> slots = Plan(axis);
    if (!anew && slots == last.slots && edge == last.edge)
        return;
    for (const auto& [box, at, length] : slots)
    {
        if (!box) // a `resized` callback has removed it
            continue;
        box->SetLength(axis, length);
        Vec3& position = box->Owner().position;
        if (axis == Axis::Across)
            position.x = edge + at + box->Pivot().x * length;
        else
            position.y = edge - at - (1 - box->Pivot().y) * length;
    }
    last = {edge, std::move(slots)};
}

} // namespace stage
