#pragma once

#include "Pixels.h"

#include <string>

namespace stage
{

// Close-ups of figures, as Pictures::AddMaker wants them. A name may go on with skins:
// "岩刚/红斧".

// A square picture of the head, on a lamplit background.
Pixels HeadPicture(const std::string& name);
// From the hair to the sash, on a transparent background, with the weapon put away. A figure broader than
// high, such as most beasts, is shown whole.
Pixels Portrait(const std::string& name);
// The same with the weapon in hand. A figure with a track "portrait" takes the first pose of that track.
Pixels ArmedPortrait(const std::string& name);
// Portrait in a smaller size, for a cell among many.
Pixels SmallPortrait(const std::string& name);

} // namespace stage
