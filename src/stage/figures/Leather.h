#pragma once

#include "Pixels.h"

namespace stage
{

// What lamplight makes of dyed leather: it glows where it is free, darkens towards cuts
// and edges, and the dye took unevenly. `scale` is the pixels for a unit of the drawing.
void ShineThrough(Pixels& pixels, float scale);

} // namespace stage
