#include "state/saves/SaveManager.h"

#include "Application.h"
#include "Scenes.h"
#include "config/GameConfig.h"
#include "config/names/SceneIndex.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/CharacterConfig.h"
#include "foundation/ThreadManager.h"
#include "foundation/telling/Script.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/GainPanel.h"
#include "foundation/views/ToastManager.h"
#include "state/GameData.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "state/StoreAccountManager.h"
#include "state/StoryGains.h"
#include "state/Trade.h"
#include "state/saves/AutoSaves.h"
#include "state/saves/SaveData.h"
#include "tasks/RewardTaskMgr.h"
#include "world/events/GameEventManager.h"
#include "world/events/MapRefreshEvent.h"

#include <future>

using stage::Application;

namespace
{

constexpr std::int64_t autoSaveInterval = 300 * Application::ticksPerSecond;

StoredSave Slot(int index)
{
    return StoredSave(SaveFiles::saveDirPath + "archive_" + std::to_string(index) +
                      SaveFiles::saveFileSuffix);
}

// A save with nobody in it could never be loaded.
bool MaySave()
{
    return !GameParty::partyData->gameCharacters.empty() && StoreAccountManager::HasAccount();
}

// The running game, as a save of this slot, or of none.
PreparedSave Prepare(int slot = -1)
{
    const int former = std::exchange(GameParty::partyData->saveIndex, slot);
    PreparedSave prepared(SaveManager::CreateSaveData());
    GameParty::partyData->saveIndex = former;
    return prepared;
}

// The run as it was before the present story.
struct BeforeStory
{
    AutoSaves::Place place;
    PreparedSave save;
    GridPos pos; // from before the step that led into the story, if one did
};
std::optional<BeforeStory> beforeStory;

// The save from before a story, with what the story has changed so far: its gains, practice, battles,
// enemies met, and the time played.
PreparedSave WithGains(const BeforeStory& before)
{
    const auto saveData = DeserializeObject<SaveData>(before.save.text);
    if (!saveData)
        return before.save;
    GamePartyData& party = *saveData->partyData;
    party.pos = before.pos;
    party.storyGains = StoryGains::ForRetelling();
    party.gameDuration = GameParty::partyData->gameDuration;
    party.statisticsData.TakeBattles(GameParty::partyData->statisticsData);
    party.enemyAtlasDic = GameParty::partyData->enemyAtlasDic;
    for (const auto& [index, actor] : *saveData->actorDic)
        if (const GameActor* now = ActorConfig::GetGameActor(index); now && actor)
            actor->TakeSkillsFrom(*now);
    return PreparedSave(*saveData);
}

} // namespace

SaveData SaveManager::CreateSaveData()
{
    Trade::CancelAll();
    SaveData saveData;
    GameParty::partyData->MakeSaveData();
    saveData.partyData = GameParty::partyData;
    saveData.characterDic = SaveData::Live(CharacterConfig::GetInstance().characterDic);
    saveData.actorDic = SaveData::Live(ActorConfig::GetInstance().actorDic);
    saveData.randomEventList = SaveData::Live(GameEventManager::randomEventList);
    saveData.radnomRefreshData = SaveData::Live(GameEventManager::radnomRefreshData);
    saveData.rewardTaskDic = SaveData::Live(RewardTaskMgr::taskDic);
    saveData.exploredDic = SaveData::Live(MaskTilemap::exploredDic);
    saveData.gameData = SaveData::Live(GameData::GetInstance());
    saveData.mapEventDatas = SaveData::Live(MapFixedEvent::mapEventDatas);
    saveData.mapEventRefreshDatas = SaveData::Live(MapRefreshEvent::mapEventRefreshDatas);
    saveData.version = GameConfig::version;
    return saveData;
}

bool SaveManager::SaveGame(int index)
{
    if (!MaySave() || !Slot(index).Write(Prepare(index)))
        return false;
    GameParty::partyData->saveIndex = index;
    return true;
}

bool SaveManager::AutoSaveData()
{
    return MaySave() && AutoSaves::Place().Store(Prepare());
}

bool SaveManager::SaveForClosing()
{
    // A story that has nothing more to tell is over.
    GainPanel::TakeAllAsRead();
    if (!Script::Unfinished())
        ForgetStory();
    return beforeStory ? beforeStory->place.Store(WithGains(*beforeStory)) : AutoSaveData();
}

void Script::BeforeTelling()
{
    SaveManager::KeepForClosing();
}

void SaveManager::KeepForClosing()
{
    if (beforeStory || !MaySave())
        return;
    const GridPos pos = StoryGains::Begin();
    beforeStory = {AutoSaves::Place(), Prepare(), pos};
}

void SaveManager::ForgetStory()
{
    beforeStory.reset();
    StoryGains::End();
}

void SaveManager::SaveAndLeave(const std::string& question, Action<> leave)
{
    static bool asks = false;
    if (!GameParty::gameStart || SaveForClosing() || asks)
        return Run(leave);
    asks = true;
    const auto answer = [](const Action<>& then)
    {
        asks = false;
        Run(then);
    };
    AlertViewManager::ShowAlertView("提示", question, "确定", std::bind(answer, std::move(leave)), "取消",
                                    std::bind(answer, nullptr));
}

void SaveManager::SaveAndGoToTitle()
{
    SaveAndLeave("自动存档失败，确定要返回标题界面？",
                 []
                 {
                     GameParty::EndGame();
                     GameParty::GotoScene(SceneIndex::TitleScene);
                 });
}

// The message of success waits until no other toast shows.
static stage::Routine TellOfAutoSave(std::future<bool> stored)
{
    while (stored.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
        co_await stage::NextFrame();
    const bool succeeded = stored.get();
    while (succeeded && !ToastManager::Words().empty())
        co_await stage::NextFrame();
    ToastManager::ShowToast(succeeded ? "自动保存" : "保存失败！");
}

void SaveManager::CheckAutoSave()
{
    const std::int64_t now = Application::Ticks(), passed = now - autoSaveTicks;
    // The clock may have been set back.
    const bool due = passed < 0 || passed >= autoSaveInterval;
    if (!due || !GameParty::gameStart)
        return;
    autoSaveTicks = now;
    if (!MaySave())
        return;
    // The save is moved to the thread, which then also frees its megabytes.
    const auto task = std::make_shared<std::packaged_task<bool()>>(
        [place = AutoSaves::Place(), save = Prepare()]() mutable { return place.Store(std::move(save)); });
    ThreadManager::RunTask([task] { (*task)(); });
    stage::Scenes::Lasting().Run(TellOfAutoSave(task->get_future()));
}

void SaveManager::QuicklySeve()
{
    int index = GameParty::partyData->saveIndex;
    for (int slot = 0; index < 0 && slot < maxSaveCount; slot++)
        if (!IsTaken(slot))
            index = slot;
    const bool saved = index < 0 ? AutoSaveData() : SaveGame(index);
    if (!saved)
        ToastManager::ShowToast("保存失败！");
    else
        ToastManager::ShowToast(index < 0 ? "没有空余的存档位，已保存至自动存档！" : "保存成功！");
}

bool SaveManager::IsTaken(int index)
{
    return Slot(index).Exists();
}

std::unique_ptr<SaveData> SaveManager::GetSaveData(int index)
{
    auto save = Slot(index).Read();
    // Somebody may have copied it from another slot.
    if (save)
        save->partyData->saveIndex = index;
    return save;
}

std::unique_ptr<SaveData> SaveManager::GetAutoSaveData(const SaveDataPreview& saveDataPreview)
{
    return AutoSaves::Named(saveDataPreview.saveFileName).Read();
}

std::vector<std::unique_ptr<SaveData>> SaveManager::GetAllSaveDatas()
{
    std::vector<std::unique_ptr<SaveData>> saves;
    for (int slot = 0; slot < maxSaveCount; slot++)
        saves.push_back(GetSaveData(slot));
    return saves;
}

bool SaveManager::CheckSaveFileExsit()
{
    for (int slot = 0; slot < maxSaveCount; slot++)
        if (GetSaveData(slot))
            return true;
    return !GetAutoSaveDataPreivews().empty();
}

std::vector<std::optional<SaveDataPreview>> SaveManager::GetAllSaveDataPreviews()
{
    std::vector<std::optional<SaveDataPreview>> previews;
    for (int slot = 0; slot < maxSaveCount; slot++)
        previews.push_back(IsTaken(slot) ? Slot(slot).Preview() : std::nullopt);
    return previews;
}

std::vector<SaveDataPreview> SaveManager::GetAutoSaveDataPreivews()
{
    return AutoSaves::List(maxSaveCount);
}
