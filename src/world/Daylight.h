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
// That folder of pictures shows the place by night, too, as "山道-夜晚" does.
bool HasNight(const std::string& folder, const std::string& place);
// What shows a place under the open sky now.
std::string Seen(const std::string& folder, const std::string& place);

} // namespace Daylight
