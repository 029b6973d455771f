#pragma once

#include "Geometry.h"

namespace stage
{

// A change of colours: the hue turned by a share of the circle (0 to 1), saturation
// and value multiplied, a share of grey mixed in, the colours inverted.
struct HueShift
{
    float hue = 0, saturation = 1, value = 1, grey = 0;
    bool invert = false;

    Color operator()(const Color& color) const;
    friend bool operator==(const HueShift&, const HueShift&) = default;
};

} // namespace stage
