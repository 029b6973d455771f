#include "world/GameEventManager.h"

void GameEventManager::LoadSaveData(std::vector<GameEventList> events, std::vector<EventRefrshData> refreshes)
{
    randomEventList = std::move(events);
    radnomRefreshData = std::move(refreshes);
    eventDic.clear();
    for (const GameEventList& area : randomEventList)
        for (const GameEventPtr& event : area)
            GetGameEventList(event->pos).push_back(event);
}
