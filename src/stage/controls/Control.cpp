#include "Control.h"

#include "Box.h"
#include "Guarded.h"
#include "Input.h"
#include "Log.h"
#include "Pointer.h"

namespace stage
{

static Handle<Control> underKeys;
static Vec2 pointerThen;

Control* Control::UnderKeys()
{
    if (underKeys && !underKeys->Showing())
        underKeys = nullptr; // it may show again, and mean something else
    return Input::Pointer() == pointerThen ? underKeys.Get() : nullptr;
}

void Control::PutKeysOn(Control* control)
{
    if (control)
        Log::Debug("keys on: ", control->Owner().name);
    underKeys = control;
    pointerThen = Input::Pointer();
}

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
    if (Pointer::IsOver(*this) && Pointer::Holds(*this))
        return Mood::Pressed;
    const Control* lead = UnderKeys();
    return (lead ? lead == this : Pointer::IsOver(*this)) ? Mood::Over : Mood::Calm;
}

void Control::Sound() const
{
    if (clickSound)
        Guarded("the click sound", Owner().name, [&] { clickSound(*this); });
}

} // namespace stage
