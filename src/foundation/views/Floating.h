#pragma once

#include "Box.h"

// Where tooltips go. Each lays its frame out at once and keeps it on the screen; the frame must lie directly
// on a canvas.
namespace Floating
{

// At the control's right edge, level with its top; at its left edge if there is no room. If the frame would
// cover the spared box there, it moves. With a control to the right of that box, it goes under or over the
// control; else to the left of both, if it fits there.
void PlaceBeside(stage::Box& frame, const stage::Box& control, const stage::Box* spared = nullptr);
// Centred over the control; under it if there is no room, and beside it if there is none there either.
void PlaceAbove(stage::Box& frame, const stage::Box& control);
// With the middle of its lower edge on a point of the canvas.
void PlaceOn(stage::Box& frame, stage::Vec2 point);

} // namespace Floating
