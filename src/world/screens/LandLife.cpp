#include "world/screens/LandLife.h"

#include "world/Land.h"
#include "world/painting/Fog.h"
#include "world/painting/LandFace.h"
#include "world/painting/Wash.h"

#include <algorithm>

using namespace stage;

namespace
{

bool IsOpenWater(GridPos pos)
{
    const Land::Tile tile = Land::Get().At(pos);
    return tile.water != Land::Water::None && tile.water != Land::Water::沼泽 &&
           tile.block == Land::Block::None;
}

bool Ripples(GridPos pos)
{
    return wash::TileRandom(pos, 40) < 0.4f && IsOpenWater(pos);
}

// The size of the ripple on a tile: half, unless there is open water to its west and east.
float RoomForRipple(GridPos pos)
{
    return IsOpenWater(pos + GridPos{1, 0}) && IsOpenWater(pos - GridPos{1, 0}) ? 1 : 0.5f;
}

bool HasHearth(GridPos pos)
{
    return Land::Get().At(pos).block == Land::Block::农舍 && wash::TileRandom(pos, 42) < 0.5f;
}

// Where people fish.
bool FeedsCranes(Vec2 at)
{
    const auto& afloat = LandFace::Of(Land::Get().At(wash::TileAt(at)).ground).afloat;
    return std::ranges::find(afloat, "渔舟") != afloat.end();
}

} // namespace

LandLife::LandLife()
{
    glint.pixelsPerUnit = 90;
    glint.seconds = 5;
    glint.drift = {0.2f, 0};
    wisp.pixelsPerUnit = 150;
    wisp.seconds = 9;
    wisp.drift = {0.3f, 1.3f};
    wisp.sway = 8;
    wisp.pivot = {0.5f, 0};
    cranes.pixelsPerUnit = 115;
    cranes.seconds = 80;
    cranes.drift = {wayOfCranes, 3};
}

void LandLife::Draw(Painter& painter, const Affine& place, const Rect& seen)
{
    const GridPos least = wash::TileAt({seen.x, seen.y - 2});
    const GridPos most = wash::TileAt({seen.x + seen.width, seen.y + seen.height});
    for (int x = least.x; x <= most.x; ++x)
        for (int y = least.y; y <= most.y; ++y)
        {
            const GridPos pos{x, y};
            const Vec2 middle = wash::Corner(pos) + Vec2{0.5f, 0.5f};
            const bool ripples = Ripples(pos);
            if ((!ripples && !HasHearth(pos)) || Fog::Hides({middle.x, middle.y, 0, 0}))
                continue;
            if (ripples)
            {
                glint.phase = wash::TileRandom(pos, 41);
                const float size = RoomForRipple(pos);
                glint.Draw(painter, place * Affine::Move(middle) * Affine::Scale(size, size));
            }
            else
                Smoke(painter, place, wash::FootOfHouse(pos) + Vec2{0, 0.3f}, wash::TileRandom(pos, 43));
        }
    for (const Land::Place& town : Land::Get().places)
    {
        const Vec2 roofs = wash::Corner(town.pos) + Vec2{0.5f, 1.5f};
        if (Rect{seen.x - 2, seen.y - 2, seen.width + 4, seen.height + 4}.Contains(roofs))
            for (const float aside : {-0.9f, 0.7f})
                Smoke(painter, place, roofs + Vec2{aside, 0}, wash::TileRandom(town.pos, 43) + aside + 1);
    }
}

void LandLife::Smoke(Painter& painter, const Affine& place, Vec2 roof, float phase)
{
    constexpr int wisps = 3;
    for (int i = 0; i < wisps; ++i)
    {
        wisp.phase = phase + static_cast<float>(i) / wisps;
        wisp.Draw(painter, place * Affine::Move(roof));
    }
}

void LandLife::DrawCranes(Painter& painter, const Affine& place, const Rect& seen)
{
    // Flights begin in half of these pieces of the land, but only if they lead over fishing grounds.
    constexpr Vec2 pieceSize{32, 18};
    const GridPos least = wash::TileAt({(seen.x - wayOfCranes) / pieceSize.x, (seen.y - 4) / pieceSize.y});
    const GridPos most =
        wash::TileAt({(seen.x + seen.width) / pieceSize.x, (seen.y + seen.height) / pieceSize.y});
    for (int x = least.x; x <= most.x; ++x)
        for (int y = least.y; y <= most.y; ++y)
        {
            const GridPos piece{x, y};
            const Vec2 start{static_cast<float>(x) * pieceSize.x,
                             (static_cast<float>(y) + wash::TileRandom(piece, 46)) * pieceSize.y};
            cranes.phase = wash::TileRandom(piece, 45);
            if (wash::TileRandom(piece, 44) < 0.5f && FeedsCranes(start + Vec2{wayOfCranes / 2, 0}))
                cranes.Draw(painter, place * Affine::Move(start));
        }
}
