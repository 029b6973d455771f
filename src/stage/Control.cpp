#include "Control.h"

#include "Box.h"
#include "Guarded.h"
#include "Pointer.h"

namespace stage
{

void Control::OnMade()
{
    Owner().Get<Box>();
}

void Control::SetInteractable(bool on)
{
    interactable = on;
    Owner().Get<Box>().shade.a = on ? 1 : 0.5f;
}

Mood Control::CurrentMood() const
{
    if (!interactable)
        return Mood::Disabled;
    if (!Pointer::IsOver(*this))
        return underKeys.Get() == this ? Mood::Over : Mood::Calm;
    return Pointer::Holds(*this) ? Mood::Pressed : Mood::Over;
}

void Control::Sound() const
{
    if (clickSound)
        Guarded("the click sound", Owner().name, [&] { clickSound(*this); });
}

} // namespace stage
