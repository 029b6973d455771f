#include "Stack.h"

#include "Layout.h"

#include <algorithm>

namespace stage
{

float Stack::Needed(Axis axis) const
{
    const std::vector<Box*> things = Things();
    float sum = 0, most = 0;
    for (Box* box : things)
    {
        const float length = Layout::LengthOf(*box, axis);
        sum += length;
        // A stretched child gets the length that the stack has. Its own length counts only if it must fit
        // its content.
        if (!Stretches(axis) || box->Fits(axis))
            most = std::max(most, length);
    }
    const float gaps = things.empty() ? 0 : static_cast<float>(things.size() - 1) * Along(spacing, axis);
    return Padding(axis) + (axis == along ? sum + gaps : most);
}

std::vector<Arrangement::Slot> Stack::Plan(Axis axis) const
{
    std::vector<Slot> slots;
    float at = axis == along ? Aligned(axis, Needed(axis) - Padding(axis)) : 0;
    for (Box* box : Things())
    {
        const float length = Stretches(axis) ? Inner(axis) : Layout::LengthOf(*box, axis);
        slots.push_back({box, axis == along ? at : Aligned(axis, length), length});
        at += length + Along(spacing, axis);
    }
    return slots;
}

} // namespace stage
