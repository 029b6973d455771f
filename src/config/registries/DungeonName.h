#pragma once

#include "config/Names.h"

// What people call a dungeon; "" for those that nobody speaks of.
std::string_view DungeonName(SecretPlaceIndex dungeon);
