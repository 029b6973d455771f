#pragma once

#include <string>

// The light of the hour, as the dial shows it: a day begins at sunrise, so 3时 is noon and 9时 midnight.
namespace Daylight
{

// 0 while the sun is up, 1 in the dead of night.
float Night();
bool IsNight();
// 1 while the sun rises or sets.
float Glow();
// Whether the folder has a picture of the place by night, too, such as "山道-夜晚" for "山道".
bool HasNight(const std::string& folder, const std::string& place);
// The picture of an outdoor place for this hour: by night the one for the night, if it exists.
std::string PictureNow(const std::string& folder, const std::string& place);

} // namespace Daylight
