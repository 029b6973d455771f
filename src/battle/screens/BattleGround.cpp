#include "battle/screens/BattleGround.h"

#include "Object.h"
#include "Painter.h"
#include "Sprite.h"
#include "battle/BattleField.h"
#include "battle/BattleGrid.h"
#include "battle/screens/BattleMapItem.h"

#include <charconv>

using namespace stage;

namespace
{

// Tiles and props are drawn with this many pixels to a cell's width, and stand this far above their lower
// edge.
constexpr float cellPixels = 176, footPixels = 44;
// All maps have their horizon at the same height.
constexpr Rect backdropArea{-9, 2, 18, 3.5f}, groundArea{-9, -4.5f, 18, 6.51f};

PicturePtr PictureOf(const char* folder, const std::string& name)
{
    return Pictures::Load("UIResource/战场/" + (folder + name));
}

// The editor writes colours as #aarrggbb.
Color LightOf(const TileMap& map)
{
    const std::string text = map.properties.Text("light");
    std::uint32_t digits = 0xffffff;
    if (text.starts_with('#'))
        std::from_chars(text.data() + 1, text.data() + text.size(), digits, 16);
    return Color::Hex(digits);
}

// Away from the lamp, things sink into the dark as the ground does.
Color ShadeAt(Vec2 place)
{
    const float distance = Vec2{place.x / 9, place.y / 4}.Length();
    const float dark = std::clamp((distance - 0.55f) * 1.7f, 0.f, 0.6f);
    return {1 - dark, 1 - dark * 0.88f, 1 - dark * 0.74f};
}

Rect AreaOf(GridPos cell, float width = 1)
{
    const Vec2 centre = BattleField::GetPosWithTilemapLocation(cell);
    return {centre.x - width / 2, centre.y - width / 4, width, width / 2};
}

// Every other tile or so, lest they look stamped.
bool IsMirrored(const TileMap::Tile& tile, GridPos cell)
{
    return !tile.properties.Flag("neverMirrored") && (cell.x * 7 + cell.y * 3 + cell.x * cell.y) % 5 % 2 != 0;
}

template <class Visit>
void EachTile(const TileMap& map, const char* layerName, Visit visit)
{
    const TileMap::Layer& layer = map.Tiles(layerName);
    for (int x = map.left; x < map.left + map.width; ++x)
        for (int y = map.bottom; y < map.bottom + map.height; ++y)
            if (const TileMap::Tile* tile = layer.At(x, y))
                visit(*tile, GridPos{x, y});
}

bool IsAtTheRim(const TileMap& map, GridPos cell)
{
    return std::ranges::any_of(BattleField::steps,
                               [&](GridPos step)
                               {
                                   const auto [x, y] = cell + step;
                                   return !map.Tiles("land").At(x, y) && !map.Tiles("pools").At(x, y);
                               });
}

} // namespace

BattleGround::BattleGround(const BattleGrid& grid) : light(LightOf(grid.tiles))
{
    flats.push_back({PictureOf("远景/", grid.tiles.properties.Text("backdrop")), backdropArea, light});
    flats.push_back({PictureOf("地色/", grid.tiles.properties.Text("ground")), groundArea, light});
    LayPools(grid);
    LayPaving(grid);
    NoteUprights(grid);
}

// Each tile three times, ever smaller, so that neighbours run together within one bank and one line of ink.
void BattleGround::LayPools(const BattleGrid& grid)
{
    const std::pair<float, Color> coats[]{
        {1.3f, {0.5f, 0.4f, 0.25f, 0.2f}}, {1.15f, {0.2f, 0.2f, 0.2f}}, {1.09f, light}};
    for (const auto& [width, tint] : coats)
        EachTile(grid.tiles, "pools",
                 [&](const TileMap::Tile& tile, GridPos cell)
                 {
                     flats.push_back(
                         {PictureOf("地面/", tile.name), AreaOf(cell, width), tint, IsMirrored(tile, cell)});
                 });
}

void BattleGround::LayPaving(const BattleGrid& grid)
{
    EachTile(grid.tiles, "land",
             [&](const TileMap::Tile& tile, GridPos cell)
             {
                 const bool bridge = grid.tiles.Tiles("pools").At(cell.x, cell.y);
                 const Color fading{1, 1, 1, !bridge && IsAtTheRim(grid.tiles, cell) ? 0.65f : 1};
                 flats.push_back({PictureOf("地面/", tile.name), AreaOf(cell, bridge ? 1.14f : 1),
                                  light * fading, IsMirrored(tile, cell)});
             });
}

void BattleGround::NoteUprights(const BattleGrid& grid)
{
    EachTile(grid.tiles, "block",
             [&](const TileMap::Tile& tile, GridPos cell)
             {
                 uprights.push_back(
                     {tile.name, AreaOf(cell).Centre(), {IsMirrored(tile, cell) ? -1.f : 1.f, 1}});
             });
    for (const TileMap::Thing& prop : grid.tiles.Things("props"))
    {
        const float size = prop.tileSize.y / static_cast<float>(PictureOf("物件/", prop.kind)->Height());
        const Vec2 foot = BattleGrid::InScene(prop.area.Centre()) + Vec2{0, footPixels / cellPixels * size};
        uprights.push_back({prop.kind, foot, {prop.mirrored ? -size : size, size}});
    }
}

void BattleGround::OnMade()
{
    for (const Upright& upright : std::exchange(uprights, {}))
    {
        Object& object = Owner().AddChild(upright.kind);
        object.position = upright.foot;
        object.scale = upright.scale;
        object.Add<BattleMapItem>();
        Sprite& sprite = object.Add<Sprite>(PictureOf("物件/", upright.kind));
        sprite.pixelsPerUnit = cellPixels;
        sprite.pivot.y = footPixels / static_cast<float>(sprite.picture->Height());
        sprite.tint = light * ShadeAt(upright.foot);
    }
}

void BattleGround::Draw(Painter& painter, const Affine& place)
{
    for (const Flat& flat : flats)
    {
        const Affine mirror{-1, 0, 0, 1, 2 * flat.area.Centre().x, 0};
        painter.Draw(flat.picture, flat.mirrored ? place * mirror : place, flat.area, flat.tint);
    }
}
