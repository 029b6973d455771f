#pragma once

#include "Box.h"

namespace stage
{

// Works out rows, columns, grids and boxes that fit their content, in this object and the active ones below
// it, at once. Canvases call Layout::Refresh by themselves at the end of each frame.
void RebuildLayout(Object& object);

class Layout
{
public:
    // Does what RebuildLayout does, but leaves alone what hasn't changed since the last time.
    static void Refresh(Object& object) { Work(object, false); }
    // The length of a box; for one that fits its content, the length that the content needs.
    static float LengthOf(Box& box, Axis axis);

private:
    friend void RebuildLayout(Object& object);
    static void Work(Object& object, bool anew);
    static void Work(Object& object, Axis axis, bool stretched, bool anew);
};

} // namespace stage
