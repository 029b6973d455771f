#include "FreshMemory.h"
#include "Scenes.h"
#include "config/names/CityIndex.h"
#include "config/names/SceneIndex.h"
#include "config/registries/CityConfig.h"
#include "dungeon/SecretPlace.h"
#include "dungeon/SecretPlaceData.h"
#include "foundation/effects/RVTimer.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/LoadingCanvas.h"
#include "model/GameActor.h"
#include "state/GameParty.h"
#include "state/saves/SaveData.h"
#include "state/saves/SaveManager.h"

using stage::Scenes;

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
    // The map takes the lantern down itself once its events stand there.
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

static Direction TurnedAround(Direction direction)
{
    switch (direction)
    {
    case Direction::Up:
        return Direction::Down;
    case Direction::Down:
        return Direction::Up;
    case Direction::Left:
        return Direction::Right;
    default:
        return Direction::Left;
    }
}

void GameParty::LeaveSecretPlace(SecretPlaceIndex placeIndex)
{
    GetSecretPlaceInfo(placeIndex).ClearLotDatas();
    if (InSecretPlace())
    {
        Pos() = SecretPlace::GetSecretPlacePos();
        if (!SecretPlace(placeIndex).IsRift())
            Direction() = TurnedAround(Direction());
        SetSecretPlaceData(nullptr);
    }
    for (GameActor* actor : GameBattlers())
        if (actor)
            actor->RecoverAll();
    GotoCurrentScence();
}

void GameParty::SetSecretPlaceData(std::unique_ptr<::SecretPlaceData> place)
{
    partyData->secretPlaceData = std::move(place);
}

SecretPlaceInfo& GameParty::GetSecretPlaceInfo(SecretPlaceIndex secretPlaceType)
{
    return partyData->secretPlaceInfoDic[secretPlaceType];
}

SecretPlaceInfo* GameParty::GetSecretPlaceInfo()
{
    return InSecretPlace() ? &GetSecretPlaceInfo(SecretPlaceData()->index) : nullptr;
}

void GameParty::RefreshSecretPlaceInfo(SecretPlaceIndex secretPlaceType, bool refreshExtraRewardTime)
{
    SecretPlaceInfo& info = GetSecretPlaceInfo(secretPlaceType);
    if (refreshExtraRewardTime)
        info.extraRewardTime = Time();
}

void GameParty::Take(Checkpoint& checkpoint)
{
    checkpoint = {partyData->uuid, SaveManager::CreateSaveData().Text(std::move(checkpoint.text))};
    std::string& text = checkpoint.text;
    stage::GiveBackUnfilled(text.data() + text.size() + 1, text.capacity() - text.size());
}

void GameParty::TemporarySave()
{
    Take(temporaryDataString);
}

void GameParty::SpareSave()
{
    Take(spareDataString);
}

bool GameParty::IsOfThisRun(const Checkpoint& checkpoint)
{
    return !checkpoint.text.empty() && checkpoint.uuid == partyData->uuid;
}

void GameParty::GoBack(const Checkpoint& checkpoint, const std::string& failure,
                       const Action<SaveData&>& callback)
{
    auto saveData = IsOfThisRun(checkpoint) ? DeserializeObject<SaveData>(checkpoint.text) : nullptr;
    if (!saveData)
    {
        // The story that was to end here is held until that is read: the place would tell it again at once.
        AlertViewManager::ShowAlertView("提示", failure, "确定", [callback] {});
        return;
    }
    saveData->partyData->autoBattle = partyData->autoBattle;
    saveData->partyData->quickItemIndexes = partyData->quickItemIndexes;
    Run(callback, *saveData);
    LoadSaveData(*saveData);
    EnterPlay();
}

static constexpr const char* temporaryFailure = "临时存档点读取失败！";

void GameParty::TemporaryLoad()
{
    TemporaryLoad(true);
}

void GameParty::TemporaryLoad(bool showAlert, Action<SaveData&> callback)
{
    const auto goBack = [callback = std::move(callback)]
    {
        GoBack(temporaryDataString, temporaryFailure, callback);
    };
    if (showAlert && IsOfThisRun(temporaryDataString))
        AlertViewManager::ShowAlertView("提示", "关键战斗失败，退回至临时存档点！", "确定", goBack);
    else
        goBack();
}

void GameParty::TemporaryAndSpareLoad(Action<SaveData&> callback)
{
    AlertViewManager::ShowAlertView(
        "提示", "关键战斗失败，是选择重新战斗还是读档回到事件发生之前？", "重新战斗",
        [callback] { TemporaryLoad(false, callback); }, "回到之前",
        [callback] { GoBack(spareDataString, "备用存档点读取失败！", callback); });
}
