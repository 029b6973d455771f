#pragma once

#include "Pixels.h"

#include <string>

namespace stage
{

// Renders a drawing so many pixels wide, its height in proportion. Paths, plain shapes,
// groups and gradients; no filters, texts or clips. Empty if it can't be read.
Pixels RenderSvg(const std::string& text, int width);

} // namespace stage
