#pragma once

#include "Drawn.h"

namespace stage
{

// A control that the pointer can touch, in the box of its object; a finger is a pointer
// too. By itself it only keeps the pointer from what lies beneath. What it doesn't want
// is offered to the targets above it in the tree: a press on the picture of a button to
// the button, a drag on a button to the list that it lies in. One that is hidden or
// destroyed hears nothing more of what began, not even its end once it shows again.
class PointerTarget : public Drawn
{
public:
    void Draw(Painter&, const Affine&) override {}

    // Entering a target enters all that it lies in.
    virtual void OnPointerEnter() {}
    virtual void OnPointerLeave() {}

    // Buttons: 0 left, 1 right, 2 middle. True: the press is mine, and with it what
    // follows, a release and, unless the pointer has left or drags, a click before it.
    virtual bool OnPress(int /*button*/) { return false; }
    virtual void OnClick(int /*button*/) {}
    // After the second click on it within a moment.
    virtual void OnDoubleClick() {}
    virtual void OnRelease(int /*button*/) {}

    // True: the drag is mine. Moves are in canvas units.
    virtual bool OnDragBegin() { return false; }
    virtual void OnDrag(Vec2 /*moved*/) {}
    virtual void OnDragEnd() {}

    // Then it never keeps the pointer from what lies beneath, but for the wheel.
    bool wantsOnlyTheWheel = false;
    // True: the wheel was mine. Up is positive.
    virtual bool OnWheel(float /*steps*/) { return false; }
};

} // namespace stage
