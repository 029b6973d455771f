#pragma once

#include "state/GameParty.h"

// The dungeon scene.
class SecretPlaceManager
{
public:
    // Where on the world map the party comes out.
    static GridPos GetSecretPlacePos() { return GameParty::Pos(); }
};
