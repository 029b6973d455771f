#pragma once

#include "Geometry.h"
#include "Pixels.h"

#include <string>

namespace stage
{

// The shapes of a drawing that lie in `view` (in its own units, y down), at so many
// pixels for a unit. Paths, plain shapes, groups and gradients; no filters, texts or
// clips. Empty if they can't be read.
Pixels RenderSvg(const std::string& shapes, const Rect& view, float scale);

// The least rectangle of pixels that holds all that isn't empty.
Rect InkedPart(const Pixels& pixels);

} // namespace stage
