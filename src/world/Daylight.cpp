#include "world/Daylight.h"

#include "Geometry.h"
#include "Picture.h"
#include "state/PartyTime.h"

#include <algorithm>
#include <cmath>

static float Sun()
{
    return std::sin(2 * stage::pi * GameParty::ShareOfDay());
}

float Daylight::Night()
{
    return std::clamp((-0.15f - Sun()) / 0.4f, 0.f, 1.f);
}

float Daylight::Glow()
{
    return std::clamp((0.5f - Sun()) / 0.5f, 0.f, 1.f) * (1 - Night());
}

std::string Daylight::Seen(const std::string& folder, const std::string& place)
{
    const std::string byNight = place + "-夜晚";
    const bool looksOther = stage::Pictures::Exists("UIResource/" + folder + byNight);
    return looksOther && Night() > 0.5f ? byNight : place;
}
