#pragma once

#include "Handle.h"
#include "config/Names.h"
#include "foundation/Action.h"
#include "foundation/GridPos.h"
#include "foundation/Saved.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class EventSprite;
class GameTask;
struct EventLook;

// Something that chance or a task has put on a tile of the world map: a find, a chest, foes, a rift. Always
// held by a GameEventPtr.
class GameEvent : public std::enable_shared_from_this<GameEvent>
{
public:
    // Each stands for a range of GameEventType.
    enum class Kind
    {
        Find,
        Chest,
        Marker, // the goal of a task, unless it is foes
        Foes,
        Rift,
        Nothing
    };
    // Null counts as a Find, not as Nothing.
    static Kind KindOf(GameEventType eventType);

    // An empty one, for a save to fill.
    GameEvent() = default;
    // Draws its line-up and its battle map.
    GameEvent(GridPos pos_, GameEventType eventType_);

    GridPos pos;
    GameEventType eventType{};
    int battleSceneIndex = 0;
    int subType = 0;                // which of the type's line-ups
    bool willRemove = false;        // it is done, and goes when the map next starts
    std::string randomManagerIndex; // of the area that made it

    stage::Handle<GameTask> gameTask;     // whose goal it is
    stage::Handle<EventSprite> spriteObj; // while it is in view; the event layer gives and takes it

    // The party walks onto finds, and bumps into everything else.
    bool isPassable() const { return KindOf(eventType) == Kind::Find; }
    bool isActive() const { return !willRemove; }
    EventLook Look() const;

    // Plays it, and reports once how that went. The event stays as it is: GameEventManager::TriggerAt draws
    // the consequences.
    void EventTigger(Action<EventTriggerResult> action);
    // If it is done: it dies or fades, and then leaves the map or advances its task.
    void WillReomveTrigger();

    // The folder of battle maps for the party's dungeon; outside dungeons, for the ground of this tile.
    static std::string_view GetBattleSceneFolder(GameEventType eventType, GridPos pos);
    // One of the maps in it, by chance; 0 if there is none.
    static int InitBattleSceneIndex(GameEventType eventType, GridPos pos);

    static constexpr auto SavedFields()
    {
        return Fields(Saved{"pos", &GameEvent::pos}, Saved{"eventType", &GameEvent::eventType},
                      Saved{"battleSceneIndex", &GameEvent::battleSceneIndex},
                      Saved{"subType", &GameEvent::subType}, Saved{"willRemove", &GameEvent::willRemove},
                      SavedOrNull{"randomManagerIndex", &GameEvent::randomManagerIndex});
    }
};

using GameEventPtr = std::shared_ptr<GameEvent>;
using GameEventList = std::vector<GameEventPtr>;
