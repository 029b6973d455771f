#pragma once

#include "Pixels.h"

#include <string>

namespace stage
{

// Close-ups of figures, as Pictures::MakeWith wants them. A name may go on with skins:
// "岩刚/红斧".

// The head before the lamp, a square.
Pixels HeadPicture(const std::string& name);
// From the hair to the sash, on nothing, with a weapon that rests. Whoever is broader than high is there
// whole.
Pixels Portrait(const std::string& name);
// The same with the weapon drawn. Who has a track "portrait" stands as that begins.
Pixels ArmedPortrait(const std::string& name);
// The first for a cell among many.
Pixels SmallPortrait(const std::string& name);

} // namespace stage
