#include "Toggle.h"

#include "Canvas.h"
#include "Pointer.h"

namespace stage
{

void Toggle::Set(bool to, bool quietly)
{
    if (on == to)
        return;
    on = to;
    if (const auto* canvas = on && !group.empty() ? Owner().FindAbove<Canvas>() : nullptr)
        canvas->Owner().ForEach(
            [&](Object& object)
            {
                if (auto* other = object.Find<Toggle>(); other && other != this && other->group == group)
                    other->Set(false, quietly);
            });
    if (!quietly)
        changed.Tell(Owner().name, to);
}

void Toggle::OnClick(int)
{
    if (!Interactable())
        return;
    Sound();
    Set(!on || !group.empty());
    Pointer::IgnoreUntilSeen(Owner()); // the next click takes it back
}

void Toggle::Draw(Painter& painter, const Affine& place)
{
    const Rect box = Owner().Get<Box>().Local();
    (on ? tick : face).Draw(painter, place, {box.x, box.y, box.height, box.height}, CurrentMood());
}

} // namespace stage
