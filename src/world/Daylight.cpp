#include "world/Daylight.h"

#include "Geometry.h"
#include "Picture.h"
#include "state/PartyTime.h"

#include <algorithm>
#include <cmath>

static constexpr const char* byNight = "-夜晚";

static float Sun()
{
    return std::sin(2 * stage::pi * GameParty::ShareOfDay());
}

float Daylight::Night()
{
    return std::clamp((-0.15f - Sun()) / 0.4f, 0.f, 1.f);
}

bool Daylight::IsNight()
{
    return Night() > 0.5f;
}

float Daylight::Glow()
{
    return std::clamp((0.5f - Sun()) / 0.5f, 0.f, 1.f) * (1 - Night());
}

bool Daylight::HasNight(const std::string& folder, const std::string& place)
{
    return stage::Pictures::Exists("UIResource/" + folder + place + byNight);
}

std::string Daylight::PictureNow(const std::string& folder, const std::string& place)
{
    return IsNight() && HasNight(folder, place) ? place + byNight : place;
}
