#pragma once

#include "config/Names.h"
#include "foundation/telling/Script.h"
#include "story/Condition.h"
#include "story/StoryScript.h"

#include <string>

// What keeps the party out of a city or a dungeon for now: a row of map_gates.tsv.
struct MapGate
{
    std::string entrance;
    Condition when;
    std::string says;
    CharacterIndex speaker = none<CharacterIndex>; // the leader, unless one is named
    bool stepBack = false;
    StoryScript script; // told before the rest; it may let the party in

    // Takes a name from CityIndex or SecretPlaceIndex. Nullptr if the way is open.
    static const MapGate* Before(std::string_view entrance);
    Script Meet() const;
};
