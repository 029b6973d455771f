#pragma once

namespace stage
{
class Button;
class Control;
class Object;
} // namespace stage

// The keys on a screen full of controls. An arrow goes to the next control in its direction, which then
// looks as if the pointer were on it; or it moves a slider, or scrolls a text that is longer than its scroll
// view. A held arrow goes on to the end of its list. Submit clicks the control, and cancel first closes an
// open dropdown. The mouse takes over as soon as it moves or presses a control.
class KeyWalk
{
public:
    // For a screen that opens: the keys haven't come to any button yet.
    static void Begin();
    // The same, but the first arrow key goes to this control.
    static void BeginAt(stage::Control& control);
    // Once a frame while the screen has the keys. True if it made use of one.
    static bool Step(stage::Object& screen);
    // nullptr as long as the keys have come to none of its buttons.
    static stage::Button* At(const stage::Object& screen);
};
