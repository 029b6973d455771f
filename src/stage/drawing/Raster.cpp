#include "Raster.h"

#include "Brush.h"
#include "Workers.h"

#include <algorithm>

namespace stage
{

namespace
{

// Wide, because rows are what a brush is fast at.
constexpr int tileWidth = 256, tileHeight = 48;
// So many are drawn sooner than the workers are woken.
constexpr std::size_t fewTiles = 3;

bool IsParallelogram(const std::array<Vec2, 4>& p)
{
    return (p[0] + p[2] - p[1] - p[3]).Length() < 0.05f;
}

} // namespace

std::vector<Area> Raster::Draw(const DisplayList& list)
{
    if (result.width != list.Width() || result.height != list.Height())
        Cut(list.Width(), list.Height());
    Sort(list);
    std::vector<const Tile*> changed;
    std::vector<Area> areas;
    for (Tile& tile : tiles)
        if (tile.content != tile.drawn)
        {
            tile.drawn = tile.content;
            changed.push_back(&tile);
            areas.push_back(tile.area);
        }
    if (changed.size() <= fewTiles)
        for (const Tile* tile : changed)
            Draw(*tile);
    else
        Workers::Share(static_cast<int>(changed.size()),
                       [&](int piece) { Draw(*changed[static_cast<std::size_t>(piece)]); });
    return areas;
}

Pixels Raster::Once(const DisplayList& list)
{
    Raster raster(0);
    raster.Draw(list);
    return std::move(raster.result);
}

void Raster::Cut(int width, int height)
{
    result = Image::Blank(width, height, ground);
    tiles.clear();
    columns = (width + tileWidth - 1) / tileWidth;
    for (int y = 0; y < height; y += tileHeight)
        for (int x = 0; x < width; x += tileWidth)
            tiles.push_back({{x, y, std::min(x + tileWidth, width), std::min(y + tileHeight, height)}, {}});
}

void Raster::Sort(const DisplayList& list)
{
    for (Tile& tile : tiles)
    {
        tile.items.clear();
        tile.content = 1;
    }
    for (const DisplayList::Item& item : list.Items())
        for (int row = item.covered.top / tileHeight; row * tileHeight < item.covered.bottom; ++row)
            for (int column = item.covered.left / tileWidth; column * tileWidth < item.covered.right;
                 ++column)
            {
                Tile& tile = tiles[static_cast<std::size_t>(row * columns + column)];
                if (item.Hides(tile.area))
                {
                    tile.items.clear();
                    tile.content = 1;
                }
                tile.items.push_back(&item);
                tile.content = DisplayList::Mixed(tile.content, item.print);
            }
}

void Raster::Draw(const Tile& tile)
{
    if (tile.items.empty() || !tile.items.front()->Hides(tile.area))
        for (int y = tile.area.top; y < tile.area.bottom; ++y)
            std::fill_n(&result.At(tile.area.left, y), tile.area.right - tile.area.left, ground);
    for (const DisplayList::Item* item : tile.items)
    {
        const Area within = item->covered.Cut(tile.area);
        if (IsParallelogram(item->corners) && IsParallelogram(item->from))
            Brush(*item, {0, 1, 2, 3}).Paint(result, within);
        else
        {
            Brush(*item, {0, 1, 2}).Paint(result, within);
            Brush(*item, {0, 2, 3}).Paint(result, within);
        }
    }
}

} // namespace stage
