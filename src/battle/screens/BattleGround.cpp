#include "battle/screens/BattleGround.h"

#include "Object.h"
#include "Painter.h"
#include "Sprite.h"
#include "Workers.h"
#include "battle/BattleField.h"
#include "battle/BattleGrid.h"
#include "battle/screens/BattleMapItem.h"
#include "battle/screens/DungeonBackdrop.h"
#include "battle/screens/Pits.h"
#include "foundation/effects/PictureLife.h"

using namespace stage;

namespace
{

// Tiles and props are drawn with this many pixels to a cell's width, and stand this far above their lower
// edge.
constexpr float cellPixels = 176, footPixels = 44;
// All maps have their horizon at the same height.
constexpr Rect backdropArea{-9, 2, 18, 3.5f}, groundArea{-9, -4.5f, 18, 6.51f};
// In front of a dungeon's painting, the ground rises a little.
constexpr Rect rimArea{-9, 2, 18, 0.3f};

PicturePtr PictureOf(const std::string& path)
{
    return Pictures::Load("UIResource/战场/" + path);
}

constexpr Vec2 backdropSize{2376, 462};
constexpr Vec2 backdropCorner{backdropArea.x, backdropArea.y + backdropArea.height};
constexpr float backdropPixel = backdropArea.width / backdropSize.x;

bool HasBackdropOfItsOwn(const std::string& name)
{
    return Pictures::Exists("UIResource/战场/远景/" + name);
}

// A painting of its own, or else that of the dungeon.
PicturePtr BackdropOf(const std::string& name)
{
    return HasBackdropOfItsOwn(name) ? PictureOf("远景/" + name) : DungeonBackdrop::PaintingOf(name);
}

// Things far from the middle are darker, as the ground's picture is there.
Color ShadeAt(Vec2 place)
{
    const float distance = Vec2{place.x / 9, place.y / 4}.Length();
    const float dark = std::clamp((distance - 0.55f) * 1.7f, 0.f, 0.6f);
    return {1 - dark, 1 - dark * 0.88f, 1 - dark * 0.74f};
}

Vec2 CentreOf(GridPos cell)
{
    return BattleField::GetPosWithTilemapLocation(cell);
}

// What lies flat on the ground is half as high as wide.
Rect AreaAround(Vec2 centre, float width = 1)
{
    return {centre.x - width / 2, centre.y - width / 4, width, width / 2};
}

// About every other tile, so that they don't all look alike.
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

// Pools are painted in overlapping blots: on each cell, and between those that touch.
struct Blot
{
    Vec2 centre;
    float width;
    Color shallow, deep;
};

std::vector<Blot> BlotsOf(const TileMap& map)
{
    std::vector<Blot> blots;
    const TileMap::Layer& pools = map.Tiles("pools");
    EachTile(map, "pools",
             [&](const TileMap::Tile& tile, GridPos cell)
             {
                 if (Pits::IsOne(tile))
                     return;
                 const auto add = [&](GridPos towards, float width)
                 {
                     const Vec2 at = (CentreOf(cell) + CentreOf(cell + towards)) * 0.5f;
                     const float uneven = 0.05f * std::sin(at.x * 5 + at.y * 17);
                     blots.push_back(
                         {at, width + uneven, tile.properties.Tint("shallow"), tile.properties.Tint("deep")});
                 };
                 const bool right = pools.At(cell.x + 1, cell.y), left = pools.At(cell.x, cell.y + 1);
                 add({0, 0}, 0.84f);
                 if (right)
                     add({1, 0}, 0.8f);
                 if (left)
                     add({0, 1}, 0.8f);
                 if (right && left && pools.At(cell.x + 1, cell.y + 1))
                     add({1, 1}, 1.1f);
             });
    return blots;
}

// Coat upon coat, each smaller than the last: wet earth, a line of ink, the shallows, the deep.
void PaintPools(Painter& painter, const Affine& place, const std::vector<Blot>& blots)
{
    const PicturePtr picture = PictureOf("水面");
    const auto coat = [&](float wider, float sunk, const auto& dye)
    {
        for (const Blot& blot : blots)
            painter.Draw(picture, place, AreaAround(blot.centre - Vec2{0, sunk}, blot.width + wider),
                         dye(blot));
    };
    coat(0.18f, 0, [](const Blot&) { return Color::Hex(0x3a2412, 0.07f); });
    coat(0.04f, 0, [](const Blot&) { return Color::Hex(0x2a1d16); });
    coat(0, 0, [](const Blot& blot) { return blot.shallow; });
    coat(-0.09f, 0.01f, [](const Blot& blot) { return blot.deep * Color{1, 1, 1, 0.3f}; });
    coat(-0.19f, 0.01f, [](const Blot& blot) { return blot.deep; });
}

// The picture for the far rim of the ground: a kerb if the map is paved with bricks, else bare earth.
const char* RimOf(const BattleGrid& grid)
{
    bool paved = false;
    EachTile(grid.tiles, "land",
             [&](const TileMap::Tile& tile, GridPos) { paved = paved || tile.name.starts_with("青砖"); });
    return paved ? "阶沿" : "地沿";
}

// A picture without its corners, which is half the work.
void DrawLozenge(Painter& painter, const PicturePtr& picture, const Affine& place, const Rect& to, Color tint)
{
    const Vec2 middle = to.Centre();
    const auto width = static_cast<float>(picture->Width()), height = static_cast<float>(picture->Height());
    painter.Quad(picture,
                 {place({to.x, middle.y}), place({middle.x, to.y + to.height}),
                  place({to.x + to.width, middle.y}), place({middle.x, to.y})},
                 {{{0, height / 2}, {width / 2, 0}, {width, height / 2}, {width / 2, height}}}, tint);
}

} // namespace

BattleGround::BattleGround(const BattleGrid& grid)
    : backdropName(grid.tiles.properties.Text("backdrop")), light(grid.tiles.properties.Tint("light"))
{
    // These two take most of the time, so they are read side by side.
    flats = {{nullptr, backdropArea, light}, {nullptr, groundArea, light}};
    const TileMap::Properties& look = grid.tiles.properties;
    Workers::Share(2,
                   [&](int i)
                   {
                       flats[static_cast<std::size_t>(i)].picture =
                           i == 0 ? BackdropOf(backdropName) : PictureOf("地色/" + look.Text("ground"));
                   });
    if (!HasBackdropOfItsOwn(backdropName))
        painting = std::exchange(flats.front(), {PictureOf(RimOf(grid)), rimArea, light}).picture;
    LayPools(grid);
    LayPaving(grid);
    NoteUprights(grid);
}

void BattleGround::LayPools(const BattleGrid& grid)
{
    std::vector<Vec2> cells;
    EachTile(grid.tiles, "pools",
             [&](const TileMap::Tile&, GridPos cell) { cells.push_back(CentreOf(cell)); });
    if (cells.empty())
        return;
    const auto [left, right] = std::ranges::minmax(cells, {}, &Vec2::x);
    const auto [low, high] = std::ranges::minmax(cells, {}, &Vec2::y);
    const Rect area{left.x - 0.75f, low.y - 0.5f, right.x - left.x + 1.5f, high.y - low.y + 1};
    constexpr float pixels = 132;
    const Affine place{pixels, 0, 0, -pixels, -area.x * pixels, (area.y + area.height) * pixels};
    const PicturePtr water =
        Pictures::Painted(static_cast<int>(area.width * pixels), static_cast<int>(area.height * pixels),
                          [&](Painter& painter)
                          {
                              PaintPools(painter, place, BlotsOf(grid.tiles));
                              Pits(grid.tiles).Paint(painter, place);
                          });
    flats.push_back({water, area, light});
    EachTile(grid.tiles, "pools",
             [&](const TileMap::Tile& tile, GridPos cell)
             {
                 if (Pits::IsOne(tile))
                     return;
                 const Rect area = AreaAround(CentreOf(cell), 0.95f);
                 flats.push_back({PictureOf("地面/" + tile.name), area, light, IsMirrored(tile, cell)});
                 // Here and there something stirs in it, but not on a bridge.
                 if ((cell.x * 7 + cell.y * 11) % 5 < 2 && !grid.tiles.Tiles("land").At(cell.x, cell.y))
                     waters.emplace_back("战场/地面/" + tile.name, Vec2{area.x, area.y + area.height});
             });
}

void BattleGround::LayPaving(const BattleGrid& grid)
{
    EachTile(grid.tiles, "land",
             [&](const TileMap::Tile& tile, GridPos cell)
             {
                 const bool bridge = grid.tiles.Tiles("pools").At(cell.x, cell.y);
                 const Color fading{1, 1, 1, !bridge && IsAtTheRim(grid.tiles, cell) ? 0.65f : 1};
                 flats.push_back({PictureOf("地面/" + tile.name),
                                  AreaAround(CentreOf(cell), bridge ? 1.14f : 1), light * fading,
                                  IsMirrored(tile, cell), !bridge});
             });
}

void BattleGround::NoteUprights(const BattleGrid& grid)
{
    EachTile(grid.tiles, "block", [&](const TileMap::Tile& tile, GridPos cell)
             { uprights.push_back({tile.name, CentreOf(cell), {IsMirrored(tile, cell) ? -1.f : 1.f, 1}}); });
    for (const TileMap::Thing& prop : grid.tiles.Things("props"))
    {
        const float size = prop.tileSize.y / static_cast<float>(PictureOf("物件/" + prop.kind)->Height());
        const Vec2 foot = BattleGrid::InScene(prop.area.Centre()) + Vec2{0, footPixels / cellPixels * size};
        uprights.push_back({prop.kind, foot, {prop.mirrored ? -size : size, size}});
    }
}

void BattleGround::OnMade()
{
    for (const Upright& upright : std::exchange(uprights, {}))
        StandUp(upright);
    Object& life = Owner().AddChild("生息");
    life.position.z = -0.1f;
    for (const auto& [picture, corner] : std::exchange(waters, {}))
        BringToLife(life, picture, corner, 0.95f / cellPixels);
    BringToLife(life, "战场/远景/" + backdropName, backdropCorner, backdropPixel);
    if (painting)
        Owner().AddChild("远景").Add<DungeonBackdrop>(backdropName, std::exchange(painting, nullptr), light);
}

void BattleGround::StandUp(const Upright& upright)
{
    Object& object = Owner().AddChild(upright.kind);
    object.position = upright.foot;
    object.scale = upright.scale;
    object.Add<BattleMapItem>();
    Sprite& sprite = object.Add<Sprite>(PictureOf("物件/" + upright.kind));
    sprite.pixelsPerUnit = cellPixels;
    sprite.pivot.y = footPixels / static_cast<float>(sprite.picture->Height());
    sprite.tint = light * ShadeAt(upright.foot);
    const Rect area = sprite.Local();
    BringToLife(object, "战场/物件/" + upright.kind, {area.x, area.y + area.height}, 1 / cellPixels);
}

void BattleGround::Draw(Painter& painter, const Affine& place)
{
    for (const Flat& flat : flats)
    {
        const Affine mirror{-1, 0, 0, 1, 2 * flat.area.Centre().x, 0};
        const Affine turned = flat.mirrored ? place * mirror : place;
        if (flat.lozenge)
            DrawLozenge(painter, flat.picture, turned, flat.area, flat.tint);
        else
            painter.Draw(flat.picture, turned, flat.area, flat.tint);
    }
}
