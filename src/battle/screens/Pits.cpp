#include "battle/screens/Pits.h"

#include "Painter.h"
#include "battle/BattleField.h"

using namespace stage;

namespace
{

// The pictures have so many pixels to a cell's width.
constexpr float cellPixels = 176;

} // namespace

Pits::Pits(const TileMap& map) : pools(map.Tiles("pools"))
{
    for (int x = map.left; x < map.left + map.width; ++x)
        for (int y = map.bottom; y < map.bottom + map.height; ++y)
            if (IsAt({x, y}))
                cells.push_back({x, y});
}

bool Pits::IsOne(const TileMap::Tile& tile)
{
    return !tile.properties.Text("pit").empty();
}

bool Pits::IsAt(GridPos cell) const
{
    const TileMap::Tile* tile = pools.At(cell.x, cell.y);
    return tile && IsOne(*tile);
}

PicturePtr Pits::PictureAt(GridPos cell, const char* part) const
{
    return Pictures::Load("UIResource/战场/坑/" + pools.At(cell.x, cell.y)->properties.Text("pit") + "-" +
                          part);
}

void Pits::Paint(Painter& painter, const Affine& place) const
{
    for (const GridPos cell : cells)
        for (const bool right : {false, true})
            PaintShaft(painter, place, cell, right);
    for (const GridPos cell : cells)
        PaintKerb(painter, place, cell);
}

// How many cells of the pit lie between a cell's half and the far rim above it; at most 2.
std::size_t Pits::CellsAbove(GridPos cell, bool right) const
{
    const std::array<GridPos, 2> up{right ? GridPos{1, 0} : GridPos{0, 1},
                                    right ? GridPos{0, 1} : GridPos{1, 0}};
    std::size_t above = 0;
    for (GridPos next = cell + up[0]; above < up.size() && IsAt(next); next = next + up[above % 2])
        ++above;
    return above;
}

// A cell's half, from its middle to its right or left corner: the wall that hangs from the nearest far rim
// above it, or the dark.
void Pits::PaintShaft(Painter& painter, const Affine& place, GridPos cell, bool right) const
{
    const std::size_t above = CellsAbove(cell, right);
    // How deep below that rim the half's three corners lie, in cells.
    struct Depths
    {
        float top, side, bottom;
    };
    constexpr std::array<Depths, 3> depths{{{0, 0, 0.5f}, {0, 0.5f, 0.5f}, {0.5f, 0.5f, 1}}};
    const auto [top, side, bottom] = depths[above];

    const Vec2 centre = BattleField::GetPosWithTilemapLocation(cell);
    const Vec2 low = place(centre - Vec2{0, 0.25f});
    const float middle = right ? 0 : cellPixels / 2;
    // The lamp lights the left wall less. One cell below the rim, the right half shows the left wall, and the
    // left half the right one.
    const Color shade = right == (above % 2 == 0) ? Color{} : Color{0.78f, 0.78f, 0.84f};
    const std::array corners{place(centre + Vec2{0, 0.25f}), place(centre + Vec2{right ? 0.5f : -0.5f, 0}),
                             low, low};
    painter.Quad(PictureAt(cell, "壁"), corners,
                 {{{middle, top * cellPixels},
                   {cellPixels / 2 - middle, side * cellPixels},
                   {middle, bottom * cellPixels},
                   {middle, bottom * cellPixels}}},
                 shade);
    const bool endsHere = above == 0 && CellsAbove(cell, !right) == 2;
    if (endsHere)
        painter.Quad(Pictures::Load("UIResource/战场/坑/转角"), corners,
                     {{{0, 0}, {cellPixels / 2, 0}, {0, cellPixels}, {0, cellPixels}}}, {});
}

// The stones along those sides of a cell where its pit ends, cut to fit round the corners.
void Pits::PaintKerb(Painter& painter, const Affine& place, GridPos cell) const
{
    const PicturePtr stones = PictureAt(cell, "沿");
    const auto length = static_cast<float>(stones->Width()), width = static_cast<float>(stones->Height());
    const float share = width / cellPixels;
    const Vec2 centre = BattleField::GetPosWithTilemapLocation(cell);
    for (const GridPos out : BattleField::steps)
    {
        if (IsAt(cell + out))
            continue;
        const GridPos along{-out.y, out.x};
        // In cells: `way` runs along the side from its middle, `in` from the side into the pit.
        const auto at = [&](float way, float in)
        {
            const auto x = static_cast<float>(out.x) * (0.5f - in) + static_cast<float>(along.x) * way;
            const auto y = static_cast<float>(out.y) * (0.5f - in) + static_cast<float>(along.y) * way;
            return place(centre + Vec2{(x - y) / 2, (x + y) / 4});
        };
        const auto inner = [&](int towards)
        {
            const GridPos beside = cell + along * towards;
            const float cut = !IsAt(beside) ? share : IsAt(beside + out) ? -share : 0;
            return static_cast<float>(towards) * (0.5f - cut);
        };
        const auto from = [&](float way)
        {
            return length / 2 + way * cellPixels;
        };
        const float near = inner(-1), far = inner(1);
        painter.Quad(stones, {at(-0.5f, 0), at(0.5f, 0), at(far, share), at(near, share)},
                     {{{from(-0.5f), 0}, {from(0.5f), 0}, {from(far), width}, {from(near), width}}}, {});
    }
}
