#pragma once

#include "config/Names.h"
#include "foundation/Action.h"
#include "story/Deeds.h"

// The way into a battle. Who asked for it hears how it went while the field still stands; then the party is
// back where it was.
class BattleManager
{
public:
    static void GotoBattleScene(Story::Enemies enemies, const Story::BattleMap& map,
                                Action<EventTriggerResult> endAction);

    // For the battle scene that begins. It takes the callback with it: a story doesn't outlive the battle
    // that it waits for.
    static inline GameEventType eventType = GameEventType::Null;
    static inline int subType = 0;
    static inline Action<EventTriggerResult> battleEndCallback;
};
