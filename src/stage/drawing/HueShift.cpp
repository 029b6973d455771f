#include "HueShift.h"

#include <algorithm>
#include <cmath>

namespace stage
{

namespace
{

// In sixths of the circle, red at 0.
float HueOf(const Color& color, float most, float range)
{
    if (range <= 0)
        return 0;
    if (most == color.r)
        return (color.g - color.b) / range;
    return most == color.g ? 2 + (color.b - color.r) / range : 4 + (color.r - color.g) / range;
}

float Wrapped(float hue)
{
    return hue < 0 ? hue + 6 : hue < 6 ? hue : hue - 6;
}

} // namespace

Color HueShift::operator()(const Color& color) const
{
    const float most = std::max({color.r, color.g, color.b}),
                range = most - std::min({color.r, color.g, color.b});
    const float turned = Wrapped(HueOf(color, most, range) + (hue - std::floor(hue)) * 6);
    const float bright = std::clamp(most * value, 0.f, 1.f);
    const float colourful = most > 0 ? std::clamp(range / most * saturation, 0.f, 1.f) : 0;
    const auto channel = [&](float offset)
    {
        const float k = Wrapped(turned + offset);
        return bright - bright * colourful * std::clamp(std::min(k, 4 - k), 0.f, 1.f);
    };
    const float r = channel(5), g = channel(3), b = channel(1);
    const float light = 0.299f * r + 0.587f * g + 0.114f * b;
    const auto finished = [&](float share)
    {
        const float mixed = share + (light - share) * grey;
        return std::clamp(invert ? 1 - mixed : mixed, 0.f, 1.f);
    };
    return {finished(r), finished(g), finished(b), color.a};
}

} // namespace stage
