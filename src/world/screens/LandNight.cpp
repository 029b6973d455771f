#include "world/screens/LandNight.h"

#include "Painter.h"
#include "world/Daylight.h"
#include "world/Land.h"
#include "world/scroll/Wash.h"

using namespace stage;

static Rect Around(Vec2 middle, float reach)
{
    return {middle.x - reach, middle.y - reach, 2 * reach, 2 * reach};
}

void LandNight::Draw(Painter& painter, const Affine& place)
{
    const float night = Daylight::Night();
    if (night == 0 || !bearer)
        return;
    constexpr float darkReach = 40; // from anywhere in the view to its farthest corner
    painter.Draw(dark, place, Around(Vec2(bearer->position), darkReach), {1, 1, 1, night});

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

void LandNight::LightUp(Painter& painter, const Affine& place, Vec2 middle, float reach,
                        float brightness) const
{
    painter.Draw(glow, place, Around(middle, reach), {1, 0.9f, 0.72f, brightness});
}
