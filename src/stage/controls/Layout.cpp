#include "Layout.h"

#include "Arrangement.h"
#include "Label.h"

namespace stage
{

float Layout::LengthOf(Box& box, Axis axis)
{
    if (box.Fits(axis))
    {
        if (const auto* arrangement = box.Owner().Find<Arrangement>())
            return arrangement->Needed(axis);
        if (auto* label = box.Owner().Find<Label>())
            return label->Needed(axis);
    }
    return Along(box.Size(), axis);
}

void Layout::Work(Object& object, Axis axis, bool stretched, bool anew)
{
    Arrangement* arrangement = nullptr;
    if (Box* box = object.Find<Box>())
    {
        if (axis == Axis::Across)
            box->FollowParent();
        if (!stretched)
            box->SetLength(axis, LengthOf(*box, axis));
        arrangement = object.Find<Arrangement>();
        if (arrangement)
            arrangement->Arrange(axis, anew);
    }
    const bool stretches = arrangement && arrangement->Stretches(axis);
    for (std::size_t i = 0; i < object.Children().size(); ++i)
        if (Object& child = *object.Children()[i]; child.Active())
            Work(child, axis, stretches, anew);
}

void Layout::Work(Object& object, bool anew)
{
    // Heights follow from widths: a text breaks where its box ends.
    Work(object, Axis::Across, false, anew);
    Work(object, Axis::Down, false, anew);
}

void RebuildLayout(Object& object)
{
    Layout::Work(object, true);
}

} // namespace stage
