#pragma once

#include "Geometry.h"
#include "dungeon/SecretPlace.h"

// The parts of the world map in which the treasures of this dungeon's maps are buried.
std::vector<stage::Rect> TreasureAreas(SecretPlace place);

// Buries a treasure on a free tile of one of these parts, more likely a large one, and gives the party the
// task of digging it up. False, with a toast, if there is no room on the map or among the party's tasks.
bool AcceptTreasureTask(SecretPlace place);
