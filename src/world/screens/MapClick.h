#pragma once

#include "Geometry.h"
#include "foundation/GridPos.h"

// What a click on the world map means. Points are on the land, in tiles.
namespace MapClick
{

GridPos TileAt(stage::Vec2 point);
// The tile to which a click leads: on the picture of a foe or a find, the tile where that stands; on the
// picture or the name of a town or a dungeon, its gate; elsewhere the tile under the point.
GridPos GoalOf(stage::Vec2 point);
// Shows for a moment that the party won't go there.
void Refuse(stage::Vec2 point);

} // namespace MapClick
