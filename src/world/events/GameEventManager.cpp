#include "world/events/GameEventManager.h"

void GameEventManager::LoadSaveData(std::vector<GameEventList> events, std::vector<EventRefrshData> refreshes)
{
    randomEventList = std::move(events);
    radnomRefreshData = std::move(refreshes);
    eventDic.clear();
    for (const GameEventList& area : randomEventList)
        for (const GameEventPtr& event : area)
            eventDic[event->pos].push_back(event);
}

const GameEventList& GameEventManager::GetGameEventList(GridPos pos)
{
    static const GameEventList none;
    const auto tile = eventDic.find(pos);
    return tile == eventDic.end() ? none : tile->second;
}
