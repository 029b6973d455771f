#include "dungeon/SecretPlaceLayout.h"

#include "Log.h"
#include "Random.h"
#include "Resources.h"
#include "TileMap.h"
#include "config/names/SecretPlaceLotType.h"
#include "dungeon/SecretPlaceData.h"
#include "foundation/Numbers.h"

#include <limits>

using namespace stage;

constexpr float lotWidth = 2, rowHeight = 1.5f;

std::vector<std::string> SecretPlaceLayout::PathsFor(SecretPlaceIndex index)
{
    if (!SecretPlace(index).IsRift())
        return {"副本布局/" + std::string(NameOf(index))};
    const std::string maps = "maps/", size = static_cast<int>(index) % 2 != 0 ? "大图" : "小图";
    std::vector<std::string> paths = Resources::In(maps + "魔界裂缝布局/" + size, ".tmx");
    for (std::string& path : paths)
        path.erase(0, maps.size());
    return paths;
}

std::optional<SecretPlaceLayout> SecretPlaceLayout::Of(SecretPlaceData& visit)
{
    const std::vector<std::string> paths = PathsFor(visit.index);
    const int count = static_cast<int>(paths.size());
    if (count == 0)
    {
        Log::Error("no layout for ", NameOf(visit.index));
        return std::nullopt;
    }
    if (SecretPlace(visit.index).IsRift() && visit.subType < 0)
        visit.subType = Random::Int(count);
    return Read(paths[static_cast<std::size_t>(std::clamp(visit.subType, 0, count - 1))]);
}

std::optional<SecretPlaceLayout> SecretPlaceLayout::Read(const std::string& path)
{
    const auto map = TileMap::Read(path, {"lots"}, {"backdrop", "rock"});
    if (!map)
        return std::nullopt;
    SecretPlaceLayout layout;
    layout.backdrop = map->properties.Text("backdrop");
    layout.rock = map->properties.Tint("rock");
    for (int y = map->bottom + map->height - 1; y >= map->bottom; --y)
        for (int x = map->left; x < map->left + map->width; ++x)
            if (const TileMap::Tile* tile = map->Tiles("lots").At(x, y))
                layout.cells.push_back(
                    {{x, y}, Parse<SecretPlaceLotType>(tile->name).value_or(SecretPlaceLotType::空地)});
    if (!layout.cells.empty())
        return layout;
    Log::Error("maps/", path, ".tmx has no lots");
    return std::nullopt;
}

static float ShiftOf(int row)
{
    return row % 2 != 0 ? lotWidth / 2 : 0;
}

Vec2 SecretPlaceLayout::CentreOf(GridPos pos)
{
    return {lotWidth * static_cast<float>(pos.x) + ShiftOf(pos.y), rowHeight * static_cast<float>(pos.y)};
}

GridPos SecretPlaceLayout::GetTileMapPos(Vec2 pos)
{
    const int row = Round(pos.y / rowHeight);
    return {Round((pos.x - ShiftOf(row)) / lotWidth), row};
}

// The tips of a lot reach into the rows above and below it.
std::optional<GridPos> SecretPlaceLayout::LotAt(Vec2 point) const
{
    for (const float toRow : {0.f, rowHeight / 2, -rowHeight / 2})
    {
        const GridPos pos = GetTileMapPos({point.x, point.y + toRow});
        const Vec2 off = point - CentreOf(pos);
        if (std::abs(off.y) + std::abs(off.x) / 2 <= 1 && Has(pos))
            return pos;
    }
    return std::nullopt;
}

bool SecretPlaceLayout::Has(GridPos pos) const
{
    return std::ranges::find(cells, pos, &Cell::pos) != cells.end();
}

// Of equally near lots, takes the one in the same column, so that up and down lead straight on.
GridPos SecretPlaceLayout::NextFrom(GridPos from, Vec2 way) const
{
    GridPos next = from;
    float nearest = std::numeric_limits<float>::max();
    for (const Cell& cell : cells)
    {
        const Vec2 to = CentreOf(cell.pos) - CentreOf(from);
        const float ahead = to.x * way.x + to.y * way.y, aside = std::abs(to.x * way.y - to.y * way.x);
        const float distance = ahead + aside + (cell.pos.x == from.x ? 0 : 0.1f);
        if (ahead > 0 && aside <= 2 * ahead && distance < nearest)
        {
            nearest = distance;
            next = cell.pos;
        }
    }
    return next;
}

Rect SecretPlaceLayout::Bounds() const
{
    Vec2 least = CentreOf(cells.front().pos), most = least;
    for (const Cell& cell : cells)
    {
        const Vec2 centre = CentreOf(cell.pos);
        least = {std::min(least.x, centre.x), std::min(least.y, centre.y)};
        most = {std::max(most.x, centre.x), std::max(most.y, centre.y)};
    }
    return {least.x, least.y, most.x - least.x, most.y - least.y};
}

GridPos SecretPlaceLayout::StartOf(const SecretPlaceData& visit) const
{
    if (Has(visit.currentLotPos))
        return visit.currentLotPos;
    const auto start = std::ranges::find(cells, SecretPlaceLotType::起点, &Cell::painted);
    return (start == cells.end() ? cells.front() : *start).pos;
}
