#pragma once

#include <string>

// The light of the hour, as the dial shows it. A day begins at sunrise, with 卯时.
namespace Daylight
{

// 0 while the sun is up, 1 in the dead of night.
float Night();
bool IsNight();
// 1 while the sun rises or sets.
float Glow();
// Whether a folder of UIResource/, such as "场景/", also has the place by night: "山道-夜晚" for "山道".
bool HasNight(const std::string& folder, const std::string& place);
// The name, without the folder, of an outdoor place's picture for this hour: by night the one for the night,
// if it exists.
std::string PictureNow(const std::string& folder, const std::string& place);

} // namespace Daylight
