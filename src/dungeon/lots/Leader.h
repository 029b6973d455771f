#pragma once

#include "npc/GameCharacter.h"
#include "state/PartyMembers.h"

// The first of the party, who does the talking in a dungeon.
inline const GameCharacter& Leader()
{
    return *GameParty::GameCharacters().at(0);
}
