#include "foundation/Numbers.h"

#include <cmath>
#include <cstdio>
#include <limits>

namespace
{

int Held(float whole)
{
    if (std::isnan(whole))
        return 0;
    if (whole >= 2147483648.f)
        return std::numeric_limits<int>::max();
    if (whole < -2147483648.f)
        return std::numeric_limits<int>::min();
    return static_cast<int>(whole);
}

} // namespace

int Round(float value)
{
    return Held(std::nearbyint(value));
}

int Truncate(float value)
{
    return Held(std::trunc(value));
}

std::string NumberText(float value)
{
    char text[32];
    std::snprintf(text, sizeof text, "%.7G", static_cast<double>(value));
    return text;
}

std::string NumberText(int value)
{
    return std::to_string(value);
}
