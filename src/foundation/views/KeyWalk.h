#pragma once

namespace stage
{
class Button;
class Control;
class Object;
} // namespace stage

// The keys on a screen full of controls. The arrows go from one to the next that way, which then looks as
// if the pointer were on it, along a slider, and through a text that is longer than its scroll view. A held
// one goes on to the end of its list. Submit clicks the control, and cancel first folds up a list that hangs
// open. The mouse takes over as soon as it moves on or presses a control.
class KeyWalk
{
public:
    // For a screen that opens: the keys haven't come to any button yet.
    static void Begin();
    // The first arrow comes to this one.
    static void BeginAt(stage::Control& control);
    // Once a frame while the screen has the keys. True if it made use of one.
    static bool Step(stage::Object& screen);
    // nullptr as long as the keys have come to none of its buttons.
    static stage::Button* At(const stage::Object& screen);
};
