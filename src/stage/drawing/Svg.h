#pragma once

#include "Geometry.h"
#include "Pixels.h"

#include <string>

namespace stage
{

// Renders the part of a drawing that lies in `view` (in the drawing's units, y down), at `scale` pixels for
// a unit. `shapes` is SVG without the <svg> element: paths, plain shapes, groups and gradients; no filters,
// texts or clips. Empty if it can't be read.
Pixels RenderSvg(const std::string& shapes, const Rect& view, float scale);

// The least rectangle of pixels that holds all that isn't empty.
Rect InkedPart(const Pixels& pixels);

} // namespace stage
