#include "state/PartyCheckpoints.h"

#include "FreshMemory.h"
#include "foundation/views/AlertViewManager.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "state/saves/SaveData.h"
#include "state/saves/SaveManager.h"

namespace
{

constexpr const char* temporaryFailure = "临时存档点读取失败！";

// The whole run as text, with its uuid.
struct Checkpoint
{
    std::string uuid, text;
};
Checkpoint temporaryDataString, spareDataString;

void Take(Checkpoint& checkpoint)
{
    checkpoint = {GameParty::partyData->uuid, SaveManager::CreateSaveData().Text(std::move(checkpoint.text))};
    std::string& text = checkpoint.text;
    stage::GiveBackUnfilled(text.data() + text.size() + 1, text.capacity() - text.size());
}

bool IsOfThisRun(const Checkpoint& checkpoint)
{
    return !checkpoint.text.empty() && checkpoint.uuid == GameParty::partyData->uuid;
}

void GoBack(const Checkpoint& checkpoint, const std::string& failure, const Action<SaveData&>& callback)
{
    auto saveData = IsOfThisRun(checkpoint) ? DeserializeObject<SaveData>(checkpoint.text) : nullptr;
    if (!saveData)
    {
        // The empty action keeps `callback`, and so the story that waits for it, until the player has read
        // this. A story that ended sooner would start again at once.
        AlertViewManager::ShowAlertView("提示", failure, "确定", [callback] {});
        return;
    }
    saveData->partyData->autoBattle = GameParty::partyData->autoBattle;
    saveData->partyData->quickItemIndexes = GameParty::partyData->quickItemIndexes;
    Run(callback, *saveData);
    GameParty::LoadSaveData(*saveData);
    GameParty::StartGame(nullptr);
}

} // namespace

void GameParty::TemporarySave()
{
    Take(temporaryDataString);
}

void GameParty::SpareSave()
{
    Take(spareDataString);
}

bool GameParty::HasSpareSave()
{
    return IsOfThisRun(spareDataString);
}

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
