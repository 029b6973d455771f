/*
 * Keeps an on/off state and, within a named group below a canvas, switches the others off when one
 * goes on. SetQuietly spares listeners this toggle's own change, not those of the others.
 */
#include "Toggle.h"

#include "Canvas.h"

namespace stage
{

void Toggle::Set(bool to)
{
    if (on == to)
        return;
    SetQuietly(to);
    changed.Tell(Owner().name, to);
}

void Toggle::SetQuietly(bool to)
{
    on = to;
    const Canvas* canvas = on && !group.empty() ? Owner().FindAbove<Canvas>() : nullptr;
    if (!canvas)
        return;
    canvas->Owner().ForEach(
        [&](Object& object)
        {
            // Switching off searches no group, so this goes no deeper.
            if (auto* other = object.Find<Toggle>(); other && other != this && other->group == group)
                other->Set(false);
        });
}

void Toggle::OnClick(int)
{
    if (!Interactable())
        return;
    Sound();
    // In a group a click only switches on; one already on stays on.
    Set(!on || !group.empty());
}

void Toggle::Draw(Painter& painter, const Affine& place)
{
    const Rect box = Owner().Get<Box>().Local();
    (on ? tick : face).Draw(painter, place, {box.x, box.y, box.height, box.height}, CurrentMood());
}

} // namespace stage
