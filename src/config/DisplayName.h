#pragma once

#include "config/CharacterIndex.h"
#include "config/SecretPlaceIndex.h"

// What players read where a member's name is not meant for them.
std::string_view DisplayName(CharacterIndex character);
// "" for dungeons that nobody speaks of.
std::string_view DisplayName(SecretPlaceIndex dungeon);
