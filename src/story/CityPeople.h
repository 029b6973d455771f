#pragma once

#include "config/Names.h"

#include <optional>
#include <vector>

class GameCharacter;

// Who can be met where the party is now, in the order in which they stand there. Those who walk with it are
// with it, but for a few whose story still keeps them in their place.
std::vector<GameCharacter*> PeoplePresent();
// In which of the places that the party knows somebody waits now; nothing for a member, or if in none.
// Whoever stands in a hall is found only from there.
std::optional<CityIndex> WhereToMeet(CharacterIndex who);
