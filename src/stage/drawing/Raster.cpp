#include "Raster.h"

#include "Brush.h"
#include "Workers.h"

#include <algorithm>
#include <span>
#include <utility>

namespace stage
{

namespace
{

// Wide, because rows are what a brush is fast at.
constexpr int tileWidth = 256, tileHeight = 48;
// For fewer tiles no further thread is woken: that takes work, and hardly saves time.
constexpr int tilesForAThread = 15;
// For how many drawings in a row further items must stay the same before they are kept as well. More than
// four: idle puppets change only in every fourth frame, and would be kept, too.
constexpr int patience = 8;

bool IsParallelogram(const std::array<Vec2, 4>& p)
{
    return (p[0] + p[2] - p[1] - p[3]).Length() < 0.05f;
}

// Whether the first of these items hide the area together, side by side, as the pieces of the land do.
bool Hide(std::span<const DisplayList::Item* const> items, const Area& area)
{
    int open = (area.right - area.left) * (area.bottom - area.top);
    for (std::size_t i = 0; i < items.size() && open > 0; ++i)
    {
        const Area part = items[i]->covered.Overlap(area);
        const auto overlaps = [&](const DisplayList::Item* other)
        {
            return !other->covered.Overlap(part).Empty();
        };
        if (!items[i]->Hides(part) || std::ranges::any_of(items.first(i), overlaps))
            return false;
        open -= (part.right - part.left) * (part.bottom - part.top);
    }
    return open == 0;
}

} // namespace

std::vector<Area> Raster::Draw(const DisplayList& list)
{
    if (result.width != list.Width() || result.height != list.Height())
        result = Picture::Blank(list.Width(), list.Height(), ground);
    return Draw(list, result);
}

std::vector<Area> Raster::Draw(const DisplayList& list, const PixelView& onto)
{
    if (std::exchange(target, onto) != onto)
        Cut();
    SortIntoTiles(list);
    std::vector<Tile*> changed;
    std::vector<Area> areas;
    for (Tile& tile : tiles)
        if (tile.content != tile.drawn)
        {
            changed.push_back(&tile);
            areas.push_back(tile.area);
        }
    Workers::Share(
        static_cast<int>(changed.size()), [&](int piece) { Draw(*changed[static_cast<std::size_t>(piece)]); },
        tilesForAThread);
    return areas;
}

Pixels Raster::Once(const DisplayList& list)
{
    Raster raster(0);
    raster.Draw(list);
    return std::move(raster.result);
}

void Raster::Cut()
{
    tiles.clear();
    columns = (target.width + tileWidth - 1) / tileWidth;
    for (int y = 0; y < target.height; y += tileHeight)
        for (int x = 0; x < target.width; x += tileWidth)
            tiles.push_back(
                {{x, y, std::min(x + tileWidth, target.width), std::min(y + tileHeight, target.height)}, {}});
}

void Raster::SortIntoTiles(const DisplayList& list)
{
    for (Tile& tile : tiles)
    {
        tile.items.clear();
        tile.content.clear();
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
                    tile.content.clear();
                }
                tile.content.push_back(
                    DisplayList::Mixed(tile.items.empty() ? 1 : tile.content.back(), item.hash));
                tile.items.push_back(&item);
            }
}

void Raster::Draw(Tile& tile)
{
    const auto alike =
        static_cast<std::size_t>(std::ranges::mismatch(tile.content, tile.drawn).in1 - tile.content.begin());
    std::size_t next = Restore(tile);
    tile.moreAtRest = alike > next ? tile.moreAtRest + 1 : 0;
    if (alike > next && (next == 0 || tile.moreAtRest == patience))
    {
        Paint(tile, next, alike);
        Keep(tile, alike);
        next = alike;
    }
    Paint(tile, next, tile.items.size());
    std::swap(tile.content, tile.drawn);
}

void Raster::Paint(const Tile& tile, std::size_t first, std::size_t end)
{
    if (first == 0 && !Hide(std::span(tile.items).first(end), tile.area))
        for (int y = tile.area.top; y < tile.area.bottom; ++y)
            std::fill_n(target.At(tile.area.left, y), tile.area.right - tile.area.left, ground);
    for (; first < end; ++first)
    {
        const DisplayList::Item& item = *tile.items[first];
        const Area within = item.covered.Overlap(tile.area);
        if (IsParallelogram(item.corners) && IsParallelogram(item.from))
            Brush(item, {0, 1, 2, 3}).Paint(target, within);
        else
        {
            Brush(item, {0, 1, 2}).Paint(target, within);
            Brush(item, {0, 2, 3}).Paint(target, within);
        }
    }
}

void Raster::Keep(Tile& tile, std::size_t items) const
{
    tile.moreAtRest = 0;
    tile.keptItems = items;
    tile.keptContent = tile.content[items - 1];
    tile.kept.clear();
    tile.kept.reserve(static_cast<std::size_t>(tile.area.right - tile.area.left) *
                      static_cast<std::size_t>(tile.area.bottom - tile.area.top));
    for (int y = tile.area.top; y < tile.area.bottom; ++y)
    {
        const std::uint32_t* row = target.At(tile.area.left, y);
        tile.kept.insert(tile.kept.end(), row, row + tile.area.right - tile.area.left);
    }
}

std::size_t Raster::Restore(const Tile& tile)
{
    if (tile.keptItems == 0 || tile.keptItems > tile.content.size() ||
        tile.content[tile.keptItems - 1] != tile.keptContent)
        return 0;
    const int width = tile.area.right - tile.area.left;
    auto row = tile.kept.begin();
    for (int y = tile.area.top; y < tile.area.bottom; ++y, row += width)
        std::copy_n(row, width, target.At(tile.area.left, y));
    return tile.keptItems;
}

} // namespace stage
