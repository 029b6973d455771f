#include "Legible.h"

#include "HueShift.h"

#include <algorithm>
#include <cmath>

namespace stage
{

namespace
{

// Luminances. The last two leave a contrast of 5 to 1 with paper, and of 6 to 1 with dark leather.
constexpr float lightestDarkInk = 0.22f, mostOnLight = 0.12f, leastOnDark = 0.38f;

// Also purer, or dark colours would look alike.
constexpr HueShift deeper{.saturation = 1.015f, .value = 0.97f};

Color Lighter(Color color)
{
    const auto lighter = [](float part)
    {
        return std::min(part * 1.03f + 0.015f, 1.f);
    };
    return {lighter(color.r), lighter(color.g), lighter(color.b), color.a};
}

} // namespace

float Luminance(Color color)
{
    constexpr float gamma = 2.2f;
    return 0.2126f * std::pow(color.r, gamma) + 0.7152f * std::pow(color.g, gamma) +
           0.0722f * std::pow(color.b, gamma);
}

Color LegibleBeside(Color ink, Color color)
{
    const bool onLight = Luminance(ink) <= lightestDarkInk;
    while (onLight ? Luminance(color) > mostOnLight : Luminance(color) < leastOnDark)
        color = onLight ? deeper(color) : Lighter(color);
    return color;
}

} // namespace stage
