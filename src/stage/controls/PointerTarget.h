#pragma once

#include "Drawn.h"

namespace stage
{

// A control that the pointer can touch, in the box of its object; a finger is a pointer too. By itself it
// only keeps the pointer from what lies beneath. What it doesn't take is offered to the targets above it in
// the tree: a press on the picture of a button to the button, a drag on a button to the list that it lies in.
// A target that is hidden or destroyed, or given to Pointer::IgnoreUntilSeen, is told nothing more of a press
// or drag that began on it, not even its end, and not if it shows again.
class PointerTarget : public Drawn
{
public:
    void Draw(Painter&, const Affine&) override {}

    // Buttons: 0 left, 1 right, 2 middle. Return true to take the press: OnClick follows, unless the pointer
    // has left the target or something was dragged.
    virtual bool OnPress(int /*button*/) { return false; }
    virtual void OnClick(int /*button*/) {}
    // After the second click on it within a moment.
    virtual void OnDoubleClick() {}

    // Return true to take the drag. `moved` is the way since the last call, in canvas units.
    virtual bool OnDragBegin() { return false; }
    virtual void OnDrag(Vec2 /*moved*/) {}
    virtual void OnDragEnd() {}

    // If true, a press on the target is a drag from the start, and never a click.
    bool dragsAtOnce = false;

    // If true, the target keeps only the wheel from what lies beneath, not the pointer.
    bool wantsOnlyTheWheel = false;
    // Return true if the target has used the wheel. Up is positive.
    virtual bool OnWheel(float /*steps*/) { return false; }
};

} // namespace stage
