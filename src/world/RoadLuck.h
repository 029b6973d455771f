#pragma once

struct PartyBuff;

// The glow of a new buff, and then its description as a toast. Nothing in any scene but the world map's.
// Defined beside the avatar.
void ShowOverTheAvatar(const PartyBuff& buff);
