#pragma once

#include <vector>

class GameCharacter;

// Who can be met where the party is now, in the order in which they stand there. Those who walk with it are
// with it, but for a few whose story still keeps them in their place.
std::vector<GameCharacter*> PeoplePresent();
