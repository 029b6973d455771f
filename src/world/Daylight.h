#pragma once

#include <string>

// The light of the hour, as the dial shows it: a day begins at sunrise, so 3时 is noon and 9时 midnight.
namespace Daylight
{

// 0 while the sun is up, 1 in the dead of night.
float Night();
// 1 while the sun rises or sets.
float Glow();
// What shows a place under the open sky now: by night "山道-夜晚", if that folder of pictures has it.
std::string Seen(const std::string& folder, const std::string& place);

} // namespace Daylight
