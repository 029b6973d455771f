#pragma once

#include "config/Names.h"

// What people call a dungeon; "" if it has no name.
std::string_view DungeonName(SecretPlaceIndex dungeon);
