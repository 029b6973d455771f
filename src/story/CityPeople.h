#pragma once

#include "config/Names.h"

#include <optional>
#include <vector>

class GameCharacter;

// Who can be met where the party is now, in the order in which they stand there. Members of the party are
// left out, unless city_people.tsv keeps them in their place by `memberToo`.
std::vector<GameCharacter*> PeoplePresent();
// The place where somebody can be met now, out of those that the party knows; nothing for a member of the
// party, or if there is none. People who stand in a hall are found only while the party is in a hall, too.
std::optional<CityIndex> WhereToMeet(CharacterIndex who);
