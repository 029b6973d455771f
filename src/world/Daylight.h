#pragma once

// The light of the hour, as the dial shows it: a day begins at sunrise, so 3时 is noon and 9时 midnight.
namespace Daylight
{

// 0 while the sun is up, 1 in the dead of night.
float Night();
// 1 while the sun rises or sets.
float Glow();

} // namespace Daylight
