#pragma once

#include "Handle.h"
#include "config/Names.h"
#include "foundation/GridPos.h"
#include "foundation/Saved.h"

#include <memory>
#include <string>
#include <vector>

class GameTask;

namespace stage
{
class Object;
}

// Something on a tile of the world map: a find, a chest, foes, a rift.
class GameEvent
{
public:
    explicit GameEvent(GridPos pos_ = {}, GameEventType eventType_ = {}) : pos(pos_), eventType(eventType_) {}

    GridPos pos;
    GameEventType eventType;
    int battleSceneIndex = 0;
    int subType = 0;                // which of the type's line-ups
    bool willRemove = false;        // when the map next shows it
    std::string randomManagerIndex; // of the area that made it

    stage::Handle<GameTask> gameTask;       // whose goal it is
    stage::Handle<stage::Object> spriteObj; // while it is seen

    static constexpr auto SavedFields()
    {
        return Fields(Saved{"pos", &GameEvent::pos}, Saved{"eventType", &GameEvent::eventType},
                      Saved{"battleSceneIndex", &GameEvent::battleSceneIndex},
                      Saved{"subType", &GameEvent::subType}, Saved{"willRemove", &GameEvent::willRemove},
                      Saved{"randomManagerIndex", &GameEvent::randomManagerIndex});
    }
};

using GameEventPtr = std::shared_ptr<GameEvent>;
using GameEventList = std::vector<GameEventPtr>;
