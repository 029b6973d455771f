#pragma once

#include "Geometry.h"
#include "Handle.h"

namespace stage
{

class Object;
class PointerTarget;

// Tells the controls what the mouse or a finger does, at the beginning of each frame. A control that comes
// under a resting pointer by itself takes no press until the player can have seen it. So the second half of
// a double click does nothing to what the first half has opened, uncovered or moved there. Presses that are
// ignored don't prolong the wait.
class Pointer
{
public:
    // Call this when a press on the object, or on what lies on it, means something else from now on: its
    // cell shows the next item, or a click would undo the last one. Presses and drags that began there end,
    // and new ones count once the player can have seen the change.
    static void IgnoreUntilSeen(const Object& object);
    // Ignores new presses of a resting pointer until the player can have seen what has changed. Call this,
    // for example, when the next line comes, which any press would dismiss.
    static void IgnoreUntilSeen();
    // Whether a press counts: the player has had time to see what lies under the pointer.
    static bool HasSeen();

    // The topmost control under a point of the window; nullptr for none.
    static PointerTarget* At(Vec2 windowPixels);

    // The pointer is on it, or on a control that lies in it.
    static bool IsOver(const PointerTarget& target);
    // It took the press of the left button, which hasn't come up. False once another target takes the drag.
    static bool Holds(const PointerTarget& target);
    static bool Drags(const PointerTarget& target);
    // A control that was pressed somewhere else, such as a scroll bar, is still held: the pointer only passes
    // this target.
    static bool IsBusyElsewhere(const PointerTarget& target);
    // What is dragged, such as an item, has been carried away from its place.
    static bool Carries();
    // During OnClick: whether this is the second half of a double click.
    static bool ClicksTwice();
    // How far it is from where the left button went down, in canvas units. Only until the button comes up, so
    // not in OnDragEnd or OnClick.
    static Vec2 SincePress();

private:
    friend class Stage;
    static void BeginFrame();
};

} // namespace stage
