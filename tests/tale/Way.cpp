#include "tale/Way.h"

#include "config/names/SpecialEventIndex.h"
#include "state/PartyPlace.h"
#include "story/SpecialEvent.h"
#include "world/Land.h"
#include "world/events/GameEventManager.h"
#include "world/events/MapFixedEvent.h"
#include "world/screens/ActorController.h"

#include <queue>

namespace
{

// How many steps more a way may take to go round what is on a tile.
constexpr int pause = 4, fight = 60, shut = -1;

int TollOf(const GameEvent& event)
{
    if (event.isPassable())
        return pause;
    return GameEvent::KindOf(event.eventType) == GameEvent::Kind::Rift || event.gameTask ? shut : fight;
}

int TollOf(const FixedEvent& event)
{
    if (dynamic_cast<const MapFixedEvent*>(&event))
        return event.isPassable() ? 0 : fight;
    const auto* special = dynamic_cast<const SpecialEvent*>(&event);
    if (!special || !special->isPassable())
        return shut;
    const bool leadsAway = special->index == SpecialEventIndex::西蜀密道入口 ||
                           special->index == SpecialEventIndex::西蜀密道出口;
    return leadsAway ? shut : pause;
}

// The toll of each tile.
std::vector<int> Tolls()
{
    const Land& land = Land::Get();
    std::vector<int> tolls(land.Count());
    for (const GameEventPtr& event : GameEventManager::GetGameEvents())
        if (event->isActive() && land.Holds(event->pos))
            tolls[land.Number(event->pos)] = TollOf(*event);
    for (const auto& event : FixedEvent::All())
        if (event->isActive())
            tolls[land.Number(event->pos)] = TollOf(*event);
    return tolls;
}

} // namespace

PathFindUtil::Route WayToNearest(const std::set<GridPos>& goals)
{
    return WayToNearest(goals, GameParty::Pos());
}

PathFindUtil::Route WayToNearest(const std::set<GridPos>& goals, GridPos start)
{
    const Land& land = Land::Get();
    const std::vector<int> tolls = Tolls();
    std::vector<std::optional<GridPos>> before(land.Count());
    before[land.Number(start)] = start;

    using Reached = std::pair<int, GridPos>;
    std::priority_queue<Reached, std::vector<Reached>, std::greater<>> open;
    for (open.emplace(0, start); !open.empty();)
    {
        const auto [steps, at] = open.top();
        open.pop();
        for (const GridPos next :
             {at + GridPos{0, -1}, at + GridPos{0, 1}, at + GridPos{1, 0}, at + GridPos{-1, 0}})
        {
            if (!land.Holds(next) || before[land.Number(next)] ||
                !ActorController::Current()->GridCanMove(next))
                continue;
            before[land.Number(next)] = at;
            if (goals.contains(next))
            {
                PathFindUtil::Route route;
                for (GridPos tile = next; tile != start; tile = *before[land.Number(tile)])
                    route.push_back(tile);
                std::ranges::reverse(route);
                return route;
            }
            if (const int toll = tolls[land.Number(next)]; toll != shut)
                open.emplace(steps + 1 + toll, next);
        }
    }
    return {};
}
