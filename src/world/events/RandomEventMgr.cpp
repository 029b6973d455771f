#include "world/events/RandomEventMgr.h"

#include "config/names/VariableIndex.h"
#include "foundation/CommonTools.h"
#include "foundation/ExpandMethod.h"
#include "foundation/Numbers.h"
#include "state/GameData.h"
#include "state/PartyPlace.h"
#include "state/PartyTime.h"
#include "world/BlockTilemap.h"
#include "world/RiverTileMap.h"
#include "world/events/AreaEvents.h"
#include "world/events/GameEventManager.h"

// Both ends included.
static int Between(int least, int most)
{
    return stage::Random::Int(least, most + 1);
}

const std::vector<RandomEventMgr>& RandomEventMgr::All()
{
    static const auto all = []
    {
        std::vector<RandomEventMgr> areas;
        for (const Land::Area& each : Land::Get().areas)
            areas.emplace_back(each, static_cast<int>(areas.size()));
        return areas;
    }();
    return all;
}

void RandomEventMgr::TimeUpdate() const
{
    if (area.special && GameData::GetVariable(VariableIndex::魔劫降临主线) < 2)
        return;
    EventRefrshData& record = GameEventManager::GetRandomEventRefreshData(index);
    if (record.refreshTime != 0 &&
        GameParty::Time() - std::int64_t{record.lastRefreshTime} < record.refreshTime)
        return;
    RefreshGameEvent();
    record = {.refreshTime = Between(area.minRefreshTime, area.maxRefreshTime),
              .lastRefreshTime = GameParty::Time()};
}

void RandomEventMgr::RefreshGameEvent() const
{
    const int target = Between(area.minEventCount, area.maxEventCount);
    while (std::ssize(GameEventManager::GetSubRandomEventList(index)) < target)
    {
        const std::optional<GridPos> pos = DrawEmptyPos();
        if (!pos)
            return;
        GameEventManager::CreateGameEvent(*pos, AreaEvents::Draw(area.type), index);
    }
}

std::optional<GridPos> RandomEventMgr::DrawEmptyPos() const
{
    const stage::Rect& rect = area.rect;
    constexpr int tries = 20;
    for (int i = 0; i < tries && !rect.Empty(); i++)
    {
        const GridPos pos{Between(Round(rect.x), Round(rect.x + rect.width - 1)),
                          Between(Round(rect.y), Round(rect.y + rect.height - 1))};
        if (CheckPosEmpty(pos, area.canOnRiver))
            return pos;
    }
    const std::vector<GridPos> empty = FindEmptyPos(rect, area.canOnRiver);
    return empty.empty() ? std::nullopt : std::optional(ExpandMethod::RandomValue(empty));
}

bool RandomEventMgr::CheckPosEmpty(GridPos pos, bool canOnRiver)
{
    const RiverTileType water = RiverTileMap::GetRiverTileType(pos);
    const bool dryEnough = water == RiverTileType::None || (water == RiverTileType::River && canOnRiver);
    if (!dryEnough || !BlockTilemap::CheckPosCanCreateEvent(pos))
        return false;
    if (CommonTools::GetDistance(pos, GameParty::Pos()) <= 4 ||
        !GameEventManager::GetGameEventList(pos).empty())
        return false;
    return std::ranges::none_of(
        GetAdjacentPos(pos), [](GridPos near)
        { return GameEventManager::GetFixedEvent(near) || GameEventManager::GetTaskEvent(near); });
}

std::vector<GridPos> RandomEventMgr::FindEmptyPos(stage::Rect rect, bool canOnRiver)
{
    std::vector<GridPos> empty;
    for (int x = Round(rect.x); x < Round(rect.x + rect.width); x++)
        for (int y = Round(rect.y); y < Round(rect.y + rect.height); y++)
            if (CheckPosEmpty({x, y}, canOnRiver))
                empty.push_back({x, y});
    return empty;
}

std::array<GridPos, 5> RandomEventMgr::GetAdjacentPos(GridPos pos)
{
    return {pos, {pos.x - 1, pos.y}, {pos.x + 1, pos.y}, {pos.x, pos.y - 1}, {pos.x, pos.y + 1}};
}
