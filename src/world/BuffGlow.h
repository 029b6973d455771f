#pragma once

struct PartyBuff;

// Shows the glow of a new buff over the party, then its description as a toast. Does nothing outside the
// world map's scene. Defined in world/screens/AvatarFigure.cpp.
void ShowOverTheAvatar(const PartyBuff& buff);
