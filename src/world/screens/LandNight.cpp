#include "world/screens/LandNight.h"

#include "Painter.h"
#include "Time.h"
#include "world/Land.h"
#include "world/painting/Wash.h"

#include <algorithm>
#include <cmath>

using namespace stage;

static Rect Around(Vec2 middle, float reach)
{
    return {middle.x - reach, middle.y - reach, 2 * reach, 2 * reach};
}

// Time passes once a step, but dusk falls evenly.
void LandNight::OnFrame()
{
    const float way = Daylight::Night() - night;
    const float step = std::max(0.2f, 5 * std::abs(way)) * Time::FrameSeconds();
    night += std::clamp(way, -step, step);
}

void LandNight::Draw(Painter& painter, const Affine& place)
{
    if (night == 0)
        pool = nullptr;
    if (night == 0 || !bearer)
        return;
    Darken(painter, place(bearer->position), place.a);

    const Vec2 least = place.Inverse()({0, painter.Size().y}), most = place.Inverse()({painter.Size().x, 0});
    const GridPos first = wash::TileAt(least) - GridPos{1, 1}, last = wash::TileAt(most) + GridPos{1, 1};
    for (int x = first.x; x <= last.x; ++x)
        for (int y = first.y; y <= last.y; ++y)
            if (Land::Get().At({x, y}).block == Land::Block::农舍)
                LightUp(painter, place, wash::FootOfHouse({x, y}) + Vec2{0, 0.3f}, 0.9f, 0.7f * night);
    for (const Land::Place& town : Land::Get().places)
        if (const Vec2 roofs = wash::Corner(town.pos) + Vec2{0.5f, 0.9f};
            Rect{least.x - 4, least.y - 4, most.x - least.x + 8, most.y - least.y + 8}.Contains(roofs))
            LightUp(painter, place, roofs, 3.4f, 0.8f * night);
}

// The pool of light is kept as large as it is seen, and lies on the view pixel for pixel: that is quicker
// than to stretch it.
void LandNight::Darken(Painter& painter, Vec2 lamp, float pixelsPerTile)
{
    constexpr float lampReach = 11; // in tiles
    constexpr Color beyondLamp = Color::Hex(0x0c1a50, 0.66f);
    const float reach = std::round(lampReach * pixelsPerTile);
    const int width = static_cast<int>(2 * reach);
    if (!pool || pool->Width() != width)
        pool = Pictures::Painted(width, width, [&](Painter& whole)
                                 { whole.Draw(lampInTheDark, {}, {0, 0, 2 * reach, 2 * reach}); });
    const Rect lit = Around({std::round(lamp.x), std::round(lamp.y)}, reach);
    painter.Draw(pool, {}, lit, {1, 1, 1, night});

    const Vec2 view = painter.Size();
    const float right = lit.x + lit.width, low = lit.y + lit.height;
    for (const Rect& beyond : {Rect{0, 0, lit.x, view.y}, Rect{right, 0, view.x - right, view.y},
                               Rect{lit.x, 0, lit.width, lit.y}, Rect{lit.x, low, lit.width, view.y - low}})
        painter.Fill({}, beyond, beyondLamp * Color{1, 1, 1, night});
}

void LandNight::LightUp(Painter& painter, const Affine& place, Vec2 middle, float reach,
                        float brightness) const
{
    painter.Draw(glow, place, Around(middle, reach), {1, 0.9f, 0.72f, brightness});
}
