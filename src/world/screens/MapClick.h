#pragma once

#include "Geometry.h"
#include "foundation/GridPos.h"

// What a click on the world map means. Points are on the land, in tiles.
namespace MapClick
{

GridPos TileAt(stage::Vec2 point);
// That tile, unless the point lies on a picture that rises from another one, or on a name: then the tile of
// the foe or the find, or the gate of the town or the dungeon.
GridPos GoalOf(stage::Vec2 point);
// Shows for a moment that no way leads there.
void Refuse(stage::Vec2 point);

} // namespace MapClick
