#pragma once

#include "config/SecretPlaceIndex.h"

// The dungeon that the party is in.
struct SecretPlaceData
{
    SecretPlaceIndex index{};
};
