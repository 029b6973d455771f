#pragma once

#include "world/PathFindUtil.h"

#include <set>

// The way over the whole map from where the party is to the nearest of these tiles, from the first step to
// the last. It leads round foes, chests and vortexes where that is not far, and through them where it must;
// never through a place, a dungeon, a rift, a task's foes or what the story has put in the way. Empty if
// there is none. A goal on which the party stands doesn't count. Needs the scene of the map.
PathFindUtil::Route WayToNearest(const std::set<GridPos>& goals);
PathFindUtil::Route WayToNearest(const std::set<GridPos>& goals, GridPos start);
