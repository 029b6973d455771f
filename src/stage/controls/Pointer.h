#pragma once

#include "Geometry.h"
#include "Handle.h"

namespace stage
{

class Object;
class PointerTarget;

// Carries what the mouse or a finger does to the controls, at the beginning of each frame. What comes under a
// pointer that rests takes no press until a person can have seen it: a double click does one thing, whatever
// its first half opens, uncovers or moves up, and whoever clicks on gets on.
class Pointer
{
public:
    // A press on this object, or on what lies on it, means something else from now on: the next item of a
    // list, another task, or to take back what was chosen. What has begun there is over.
    static void Replaced(const Object& object);
    // The same wherever the pointer is: the next line has come, and any press would dismiss it.
    static void Replaced();
    // The player has had time to see what lies under the pointer: it takes a press.
    static bool HasSeen();

    // The topmost control under a point of the window; nullptr for none.
    static PointerTarget* At(Vec2 windowPixels);

    static bool IsOver(const PointerTarget& target);
    // The left button went down on it and hasn't come up.
    static bool Holds(const PointerTarget& target);
    static bool Drags(const PointerTarget& target);
    // The click that is being told is the second half of a double click.
    static bool ClicksTwice();
    // How far it is from where the left button went down, in canvas units.
    static Vec2 SincePress();

private:
    friend class Stage;
    static void BeginFrame();
};

} // namespace stage
