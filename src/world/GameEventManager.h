#pragma once

#include "world/GameEvent.h"

#include <map>

// When an area of random events was last filled, and for how long.
struct EventRefrshData
{
    int refreshTime = 0; // 0: never
    int lastRefreshTime = 0;

    static constexpr auto SavedFields()
    {
        return Fields(Saved{"refreshTime", &EventRefrshData::refreshTime},
                      Saved{"lastRefreshTime", &EventRefrshData::lastRefreshTime});
    }
};

// All events of the world map, by area and by tile.
class GameEventManager
{
public:
    // By the place of their area in the scene.
    static inline std::vector<GameEventList> randomEventList;
    static inline std::vector<EventRefrshData> radnomRefreshData;

    static void LoadSaveData(std::vector<GameEventList> events, std::vector<EventRefrshData> refreshes);

    // In the order in which they came there.
    static GameEventList& GetGameEventList(GridPos pos) { return eventDic[pos]; }

private:
    static inline std::map<GridPos, GameEventList> eventDic;
};
