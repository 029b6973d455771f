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

// True once the mouse has moved or presses a control. A press beside all controls doesn't count.
static bool MouseTakesOver()
{
    if (!Input::PointerRestsAt(pointerThen))
        return true;
    const PointerTarget* pressed = Input::AnyButtonHeldOrTapped() ? Pointer::At(Input::Pointer()) : nullptr;
    return pressed && pressed->Owner().Find<Control>();
}

Control* Control::UnderKeys()
{
    // Once forgotten, the control stays so, even if it shows again or the pointer returns to `pointerThen`.
    if (underKeys && (!underKeys->Showing() || MouseTakesOver()))
        underKeys = nullptr;
    return underKeys.Get();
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
    Owner().Get<Box>().tintBelow.a = on ? 1 : 0.5f;
}

Mood Control::CurrentMood() const
{
    if (!interactable)
        return Mood::Disabled;
    if (Pointer::IsOver(*this) && Pointer::Holds(*this))
        return Mood::Pressed;
    const Control* lead = UnderKeys();
    const bool isNext = lead ? lead == this : Pointer::IsOver(*this) && !Pointer::IsBusyElsewhere(*this);
    return isNext ? Mood::Over : Mood::Calm;
}

void Control::Sound() const
{
    if (clickSound)
        Guarded("the click sound", Owner().name, [&] { clickSound(*this); });
}

} // namespace stage
