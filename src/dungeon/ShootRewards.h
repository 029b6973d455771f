#pragma once

#include "dungeon/SecretPlace.h"

// What falls out of a lucky bag of the shooting game, of grade 0 to 3: gold, and by chance something more.
GameRewards DrawBlessBagRewards(SecretPlace place, int grade);
