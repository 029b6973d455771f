#pragma once

#include "world/events/GameEvent.h"

#include <map>

class FixedEvent;

// When an area of random events was last filled, and after how many steps it fills again.
struct EventRefrshData
{
    int refreshTime = 0; // from one filling to the next; 0 if it was never filled
    int lastRefreshTime = 0;

    static constexpr auto SavedFields()
    {
        return Fields(Saved{"refreshTime", &EventRefrshData::refreshTime},
                      Saved{"lastRefreshTime", &EventRefrshData::lastRefreshTime});
    }
};

// What the mini map shows of an event, however far away it is.
struct MiniMapMark
{
    GridPos pos;
    std::string picture;
    float scale = 1; // its height in tiles
    bool taskFlag = false;
};

// All events of the world map, by area and by tile. It can be asked in every scene.
class GameEventManager
{
public:
    // By area, in the order of the map's file. Add and remove events only with the functions below, which
    // also file them by tile.
    static inline std::vector<GameEventList> randomEventList;
    static inline std::vector<EventRefrshData> radnomRefreshData;

    // Empty lists remove all random events.
    static void LoadSaveData(std::vector<GameEventList> events, std::vector<EventRefrshData> refreshes);

    // The random events of a tile, in the order in which they came there.
    static const GameEventList& GetGameEventList(GridPos pos);
    // The goal of the first accepted bounty or errand that has it on this tile; null without one.
    static GameEventPtr GetTaskEvent(GridPos pos);
    // The goals of all accepted tasks, then all random events.
    static GameEventList GetGameEvents();
    // Active or not; nullptr if the tile has none. Of several on one tile the last counts.
    static FixedEvent* GetFixedEvent(GridPos pos);
    // Rifts, the foes of the calamity, and whoever a task of the story hunts.
    static std::vector<MiniMapMark> MiniMapMarks();

    // Makes a random event, and files it under its tile and its area.
    static GameEventPtr CreateGameEvent(GridPos pos, GameEventType eventType, int area);
    static void RemoveGameEvent(GameEventPtr event);
    // A task's goal advances its task; any other event is removed.
    static void Finish(const GameEventPtr& event);
    // Both lists grow until they have this area.
    static GameEventList& GetSubRandomEventList(int area);
    static EventRefrshData& GetRandomEventRefreshData(int area);
    // Empties all areas. They fill again at the next TimeUpdate, in the first steps of a run a little later.
    static void ResetRandomEvent();

    // Files the fixed events under the tiles that they have now. For the start of the map.
    static void RegisterFixedEvents();
    // After each step of the party: the areas that are due fill up.
    static void TimeUpdate();
    // False where an event bars a path.
    static bool checkPassable(GridPos pos);

    enum class Met
    {
        Nothing,
        InPassing, // a crop: the party walks on
        Stopping
    };
    // Plays one event of the tile: the fixed one, a task's or a random one, in this order. It must be active,
    // and must bar the way unless the party stands on it.
    static Met TriggerAt(GridPos pos);

private:
    static inline std::map<GridPos, GameEventList> eventDic;
    static inline std::map<GridPos, FixedEvent*> fixedEventDic;
};
