#pragma once

#include "Random.h"
#include "config/names/CityIndex.h"
#include "config/names/VariableIndex.h"
#include "foundation/ThreadManager.h"
#include "npc/StoryPlayer.h"
#include "state/PartyPlace.h"
#include "state/PartyScenes.h"
#include "state/PartyTasks.h"
#include "state/Playing.h"
#include "story/Deeds.h"
#include "world/Walker.h"
#include "world/events/GameEventManager.h"
#include "world/screens/ActorController.h"

// A run on the real world map, past its first morning.
class Walking : public Playing
{
protected:
    Walking()
    {
        stage::Random::Seed(7);
        Begin();
        GameParty::AcceptTasks().clear();
        Story::Set(VariableIndex::灵汐派下山, 2);
    }
    // An autosave may still be on its way to the folder.
    ~Walking() override { ThreadManager::Wait(); }

    // Starts the map anew with the party on this tile.
    void StandOn(GridPos pos)
    {
        GameParty::CityIndex() = CityIndex::Null;
        GameParty::Pos() = pos;
        GameParty::GotoCurrentScence();
        Arrive();
    }
    // The same, but without random events, now or later.
    void StandAloneOn(GridPos pos)
    {
        StandOn(pos);
        for (GameEventList area : GameEventManager::randomEventList)
            for (const GameEventPtr& event : area)
                GameEventManager::RemoveGameEvent(event);
        for (EventRefrshData& area : GameEventManager::radnomRefreshData)
            area.refreshTime = 1'000'000;
    }
    static ActorController& Avatar() { return *ActorController::Current(); }

    StoryPlayer player;
    Walker walker{driver, player};
};
