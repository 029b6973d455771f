#pragma once

#include "Picture.h"
#include "TileMap.h"
#include "foundation/GridPos.h"

#include <vector>

namespace stage
{
class Painter;
}

// The holes in the ground of a battle map. Stones line their rims, and below the far ones one sees the wall,
// down into the dark.
class Pits
{
public:
    // `map` must outlive the pits.
    explicit Pits(const stage::TileMap& map);

    // Whether a tile of the pools is a pit. Its property "pit" names the pictures of its stones.
    static bool IsOne(const stage::TileMap::Tile& tile);

    // `place` leads from the scene's units to the painter's.
    void Paint(stage::Painter& painter, const stage::Affine& place) const;

private:
    bool IsAt(GridPos cell) const;
    stage::PicturePtr PictureAt(GridPos cell, const char* part) const;
    std::size_t CellsAbove(GridPos cell, bool right) const;
    void PaintShaft(stage::Painter& painter, const stage::Affine& place, GridPos cell, bool right) const;
    void PaintKerb(stage::Painter& painter, const stage::Affine& place, GridPos cell) const;

    const stage::TileMap::Layer& pools;
    std::vector<GridPos> cells;
};
