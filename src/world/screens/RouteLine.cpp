#include "world/screens/RouteLine.h"

#include "Painter.h"
#include "world/WorldMapItem.h"

using namespace stage;

void RouteLine::Draw(Painter& painter, const Affine& place)
{
    const auto stamp = [&](const PicturePtr& picture, Vec2 at, float width)
    {
        painter.Draw(picture, place, {at.x - width / 2, at.y - width / 2, width, width});
    };
    constexpr float dotSize = 0.22f, goalSize = 1.1f;
    for (std::size_t i = 0; i < tiles.size(); ++i)
    {
        const Vec2 here = WorldMapItem::GetPosWithTilemapLocation(tiles[i]);
        if (i + 1 == tiles.size())
            return stamp(goal, here, goalSize);
        stamp(dot, here, dotSize);
        stamp(dot, (here + Vec2(WorldMapItem::GetPosWithTilemapLocation(tiles[i + 1]))) * 0.5f, dotSize);
    }
}
