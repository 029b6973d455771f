#include "state/PartyScenes.h"

#include "Scenes.h"
#include "config/names/CityIndex.h"
#include "config/names/SceneIndex.h"
#include "config/registries/CityConfig.h"
#include "dungeon/SecretPlace.h"
#include "dungeon/SecretPlaceData.h"
#include "foundation/effects/RVTimer.h"
#include "foundation/views/LoadingCanvas.h"
#include "model/GameActor.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "state/StoryGains.h"

using stage::Scenes;

Listeners<SceneIndex> GameParty::sceneWillChangeActions;

void GameParty::SendSceneWillChangeAction(SceneIndex placeIndex)
{
    sceneWillChangeActions.Call(placeIndex);
}

void GameParty::GotoScene(SceneIndex placeIndex)
{
    SendSceneWillChangeAction(placeIndex);
    Scenes::LoadInBackground(static_cast<int>(placeIndex));
}

void GameParty::GotoCurrentScence()
{
    const SceneIndex place = InSecretPlace()    ? SceneIndex::SecretPlaceScene
                             : isInWorldScene() ? SceneIndex::WorldMapScene
                                                : SceneIndex::CityScene;
    LoadingCanvas::LoadingStart();
    SendSceneWillChangeAction(place);
    const auto loading = Scenes::LoadInBackground(static_cast<int>(place));
    // The map ends the loading screen itself, once its events are in place.
    if (place == SceneIndex::WorldMapScene)
        return;
    RVTimer::StartDontDestroyTimer(0, 0,
                                   [loading](RVTimerData& timer)
                                   {
                                       // Another scene may follow this one at once.
                                       if (!loading->Done() || !Scenes::Settled())
                                           return;
                                       LoadingCanvas::LoadingEnd();
                                       timer.repeatCount = 1;
                                   });
}

void GameParty::LeaveCity()
{
    if (CityIndex() != ::CityIndex::Null)
    {
        Pos() = CityConfig::GetCityPos(CityIndex()).value_or(Pos());
        Direction() = ::Direction::Down;
        CityIndex() = ::CityIndex::Null;
    }
    GotoCurrentScence();
}

void GameParty::LeaveSecretPlace(SecretPlaceIndex placeIndex)
{
    GetSecretPlaceInfo(placeIndex).ClearLotDatas();
    if (InSecretPlace())
    {
        Pos() = SecretPlace::GetSecretPlacePos();
        if (!SecretPlace(placeIndex).IsRift())
            TurnRound();
        SetSecretPlaceData(nullptr);
    }
    for (GameActor* actor : GameBattlers())
        if (actor)
            actor->RecoverAll();
    GotoCurrentScence();
    StoryGains::LeaveDungeon(placeIndex);
}
