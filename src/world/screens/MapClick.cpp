#include "world/screens/MapClick.h"

#include "Scenes.h"
#include "Sprite.h"
#include "Time.h"
#include "world/Land.h"
#include "world/MaskTilemap.h"
#include "world/events/FixedEvent.h"
#include "world/events/GameEventManager.h"
#include "world/screens/EventSpriteObject.h"
#include "world/screens/LandView.h"

using namespace stage;

namespace
{

// Whether a tile lies under a picture that stands on `foot` and reaches so many tiles aside and up.
bool IsUnder(GridPos tile, GridPos foot, GridPos reach)
{
    const GridPos offset = tile - foot;
    return std::abs(offset.x) <= reach.x && offset.y >= 0 && offset.y <= reach.y;
}

std::optional<GridPos> GateBelow(GridPos tile)
{
    const Land& land = Land::Get();
    if (!land.At(tile).Blocked() || !MaskTilemap::CheckPosExplored(tile))
        return std::nullopt;
    for (const Land::Place& town : land.places)
        if (IsUnder(tile, town.pos, {2, 3}))
            return town.pos;
    for (const Land::Entrance& entrance : land.entrances)
        if (IsUnder(tile, entrance.pos, {1, 2}) && entrance.plaque.Holds())
            return entrance.pos;
    return std::nullopt;
}

// Of several, the one whose middle is nearest. In the dark a title counts, too, since nothing else is there.
std::optional<GridPos> EventShownAt(Vec2 point)
{
    const bool inTheDark = !MaskTilemap::CheckPosExplored(MapClick::TileAt(point));
    std::optional<GridPos> found;
    float least = 0;
    const auto consider = [&](const auto& event)
    {
        if (!event.spriteObj || !event.isActive() || !LandView::Shows(event.pos))
            return;
        const auto& sprite = event.spriteObj->Owner().template Get<EventSpriteObject>();
        const float distance = (point - sprite.Middle()).Length();
        const bool isMeant =
            sprite.Place().Contains(point) || (inTheDark && sprite.ShownTitle().Contains(point));
        if (!isMeant || (found && distance >= least))
            return;
        found = event.pos;
        least = distance;
    };
    for (const auto& fixed : FixedEvent::All())
        consider(*fixed);
    for (const GameEventPtr& event : GameEventManager::GetGameEvents())
        consider(*event);
    return found;
}

Routine FadeAway(Sprite& mark)
{
    constexpr float seconds = 0.7f;
    for (float time = 0; time < seconds; time += Time::FrameSeconds())
    {
        mark.tint.a = std::min(2 * (1 - time / seconds), 1.f);
        co_await NextFrame();
    }
    mark.Owner().Destroy();
}

} // namespace

GridPos MapClick::TileAt(Vec2 point)
{
    return {static_cast<int>(std::floor(point.x)), static_cast<int>(std::floor(point.y))};
}

GridPos MapClick::GoalOf(Vec2 point)
{
    if (const auto event = EventShownAt(point))
        return *event;
    if (const auto named = LandView::NamedAt(point))
        return *named;
    return GateBelow(TileAt(point)).value_or(TileAt(point));
}

void MapClick::Refuse(Vec2 point)
{
    constexpr float aboveAll = -2;
    Object& mark = Scenes::Root().AddChild("不通");
    mark.position = {point.x, point.y, aboveAll};
    mark.Run(FadeAway(mark.Add<Sprite>("UIResource/行路/不通")));
}
