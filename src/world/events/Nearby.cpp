#include "world/events/Nearby.h"

#include "Picture.h"
#include "state/PartyPlace.h"
#include "world/Land.h"
#include "world/events/FixedEvent.h"
#include "world/events/GameEventManager.h"

#include <algorithm>

namespace
{

constexpr int inSight = 3; // steps

int StepsTo(GridPos pos)
{
    const GridPos here = GameParty::Pos();
    return std::max(std::abs(pos.x - here.x), std::abs(pos.y - here.y));
}

bool IsInSight(const auto& thing)
{
    return StepsTo(thing.pos) <= inSight;
}

} // namespace

std::vector<Nearby::Thing> Nearby::Things()
{
    std::vector<Thing> things;
    const auto add = [&](GridPos pos, const std::string& picture, float pixelsPerTile, bool shines = false)
    {
        const std::string upright =
            "UIResource/路旁" + picture.substr(std::min(picture.rfind('/'), picture.size()));
        if (stage::Pictures::Exists(upright))
            things.push_back({upright, eventScale, StepsTo(pos), shines});
        else if (stage::Pictures::Exists(picture))
            things.push_back({picture, pixelsPerTile, StepsTo(pos), shines});
    };
    const auto addEvent = [&](const auto& event)
    {
        const EventLook look = event.Look();
        add(event.pos, look.picture, eventScale, look.Shines());
    };
    for (const auto& fixed : FixedEvent::All())
        if (IsInSight(*fixed) && fixed->IsTalkedOf())
            addEvent(*fixed);
    for (const GameEventPtr& event : GameEventManager::GetGameEvents())
        if (const auto kind = GameEvent::KindOf(event->eventType);
            IsInSight(*event) && (kind == GameEvent::Kind::Rift || kind == GameEvent::Kind::Marker))
            addEvent(*event);
    const Land& land = Land::Get();
    for (const auto& landmark : land.landmarks)
        if (IsInSight(landmark) && landmark.when.Holds())
            add(landmark.pos, "UIResource/舆图/" + landmark.picture, landScale);
    for (const auto& entrance : land.entrances)
        if (IsInSight(entrance))
            add(entrance.pos, "UIResource/舆图/入口/" + std::string(NameOf(entrance.index)), landScale);
    for (const auto& place : land.places)
        if (IsInSight(place))
            add(place.pos, "UIResource/舆图/城镇/" + std::string(NameOf(place.index)), landScale);
    std::ranges::stable_sort(things, {}, &Thing::steps);
    return things;
}

std::string Nearby::Figure()
{
    for (const auto& fixed : FixedEvent::All())
        if (StepsTo(fixed->pos) <= 1 && fixed->IsTalkedOf())
            if (const std::string figure = fixed->Look().figure; !figure.empty())
                return figure;
    return "";
}
