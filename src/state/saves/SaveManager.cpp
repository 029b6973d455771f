#include "state/saves/SaveManager.h"

#include "Application.h"
#include "config/GameConfig.h"
#include "config/names/SceneIndex.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/CharacterConfig.h"
#include "foundation/FunctionRef.h"
#include "foundation/ThreadManager.h"
#include "foundation/effects/RVTimer.h"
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
#include "state/saves/SaveData.h"
#include "tasks/RewardTaskMgr.h"
#include "world/events/GameEventManager.h"
#include "world/events/MapRefreshEvent.h"

#include <algorithm>
#include <cstdlib>
#include <future>
#include <set>

using stage::Application;
using stage::Files;

namespace
{

const std::string root = SaveManager::rootDirPath;
const std::string saveDirPath = root + "/Save/";
const std::string autoSaveDirPath = root + "/AutoSave/";
const std::string saveFileSuffix = ".sav", previewFileSuffix = ".pre";
const std::string autoSaveFile = "archive_auto_";
constexpr std::int64_t autoSaveInterval = 300 * Application::ticksPerSecond;

std::string SlotName(int index)
{
    return "archive_" + std::to_string(index);
}

// A save on its way to the disk: its text and preview, and the name that both files have without their
// endings.
class PreparedSave
{
public:
    std::string name;

    PreparedSave(std::string name_, const SaveData& saveData)
        : name(std::move(name_)), text(saveData.Text()), preview(saveData.GetPreviewData())
    {
    }
    // May be done on another thread.
    bool Store(const std::string& folder)
    {
        const std::string previewFile = folder + name + previewFileSuffix;
        auto secret = EncryptTool::EncrytString(std::move(text));
        if (!secret)
            return false;
        text = std::move(*secret);
        preview.bytes = std::ssize(text);
        const auto secretPreview = EncryptTool::EncrytString(SerializeObject(preview));
        if (!secretPreview)
            return false;
        // The old preview goes first, or it could stay beside the new save.
        const bool stored = Files::Delete(previewFile) && Files::Write(folder + name + saveFileSuffix, text);
        if (stored)
            Files::WriteCache(previewFile, *secretPreview);
        return stored;
    }
    std::unique_ptr<SaveData> Read() const { return DeserializeObject<SaveData>(text); }

private:
    std::string text;
    SaveDataPreview preview;
};

// A save with nobody in it could never be loaded.
bool MaySave()
{
    return !GameParty::partyData->gameCharacters.empty() && StoreAccountManager::HasAccount();
}

std::unique_ptr<SaveData> ReadSave(const std::string& path, bool* wasRead = nullptr)
{
    auto save = SaveManager::GetOjectFromFile<SaveData>(path, wasRead);
    if (!save || save->HasMembers())
        return save;
    stage::Log::Error("读取失败", path, ": nobody is in it");
    return nullptr;
}

// The time in the name of an autosave; 0 for a copy that somebody has made. Each new name gets a later time
// than all others, so the names tell which save is newer even if the clock was set back.
std::int64_t TimeOfAutoSave(const std::string& file)
{
    char* end = nullptr;
    const std::int64_t time = std::strtoll(file.c_str() + autoSaveFile.size(), &end, 10);
    return *end == '\0' || end == saveFileSuffix ? time : 0;
}

std::string NameOfAutoSave()
{
    std::int64_t newest = 0;
    for (const std::string& file : Files::List(autoSaveDirPath, autoSaveFile, saveFileSuffix))
        newest = std::max(newest, TimeOfAutoSave(file));
    return autoSaveFile + std::to_string(std::max(Application::Ticks(), newest + 1));
}

// Stores an autosave, under the next free name if another instance of the game has taken its own. `last`
// names an autosave that may be overwritten, and afterwards this one. May be done on another thread.
bool StoreAutoSave(PreparedSave save, std::string* last = nullptr)
{
    const auto isTaken = [&]
    {
        return Files::Exists(autoSaveDirPath + save.name + saveFileSuffix) && !(last && save.name == *last);
    };
    bool stored = false;
    Files::WhileLocked(
        [&]
        {
            while (isTaken())
                save.name = autoSaveFile + std::to_string(TimeOfAutoSave(save.name) + 1);
            stored = save.Store(autoSaveDirPath);
        });
    if (last && stored)
        *last = save.name;
    return stored;
}

// The running game as an autosave, which belongs to no slot.
PreparedSave AutoSave()
{
    const int slot = std::exchange(GameParty::partyData->saveIndex, -1);
    PreparedSave prepared(NameOfAutoSave(), SaveManager::CreateSaveData());
    GameParty::partyData->saveIndex = slot;
    return prepared;
}

std::optional<PreparedSave> beforeStory;
std::string leftAs; // the autosave that was last made in the middle of a story

// The save from before a story, with what the story has changed so far: its gains, practice, battles,
// enemies met, and the time played.
std::optional<PreparedSave> WithGains(const PreparedSave& before)
{
    const auto saveData = before.Read();
    if (!saveData)
        return std::nullopt;
    GamePartyData& party = *saveData->partyData;
    party.storyGains = StoryGains::ForRetelling();
    party.gameDuration = GameParty::partyData->gameDuration;
    party.statisticsData.TakeBattles(GameParty::partyData->statisticsData);
    party.enemyAtlasDic = GameParty::partyData->enemyAtlasDic;
    for (const auto& [index, actor] : *saveData->actorDic)
        if (const GameActor* now = ActorConfig::GetGameActor(index); now && actor)
            actor->TakeSkillsFrom(*now);
    return PreparedSave(before.name, *saveData);
}

std::string PreviewFileOf(const std::string& file)
{
    return file.substr(0, file.size() - saveFileSuffix.size()) + previewFileSuffix;
}

// Reads the preview of a save. If it is missing, broken or doesn't tell enough, it is made from the save
// itself, which takes a hundred times as long, and stored for the next time.
std::optional<SaveDataPreview> Preview(const std::string& folder, const std::string& file,
                                       FunctionRef<bool(const SaveDataPreview&)> tellsEnough,
                                       bool* wasRead = nullptr)
{
    const std::string previewPath = folder + PreviewFileOf(file);
    std::optional<SaveDataPreview> preview;
    if (const auto read = SaveManager::GetOjectFromFile<SaveDataPreview>(previewPath);
        read && !read->actorPreviewList.empty())
        preview = *read;
    if (!preview || !tellsEnough(*preview))
    {
        const auto save = ReadSave(folder + file, wasRead);
        if (!save)
            return std::nullopt;
        preview = save->GetPreviewData();
        preview->bytes = Files::Size(folder + file);
        SaveManager::SaveObjectToFile(*preview, previewPath);
    }
    preview->saveFileName = file;
    return preview;
}

// Whether the save is unchanged since its preview was written, and so needn't be read to know that it is
// whole.
bool IsUntouched(const std::string& folder, const std::string& file, const SaveDataPreview& preview)
{
    const std::string save = folder + file;
    return preview.bytes > 0 && preview.bytes == Files::Size(save) &&
           !Files::IsNewer(save, folder + PreviewFileOf(file));
}

// The autosaves found so far, the newest first. Each run needs its newest one, and its newest from outside a
// rift. These two are read in full before older ones are deleted or one is marked as the way back; saves
// that can't be loaded leave the list.
class AutoSaves
{
public:
    std::vector<SaveDataPreview> list;

    bool IsFull() const { return list.size() >= SaveManager::maxSaveCount; }
    // Whether the run needs this save. The run's newer ones must be in the list already.
    bool IsNeeded(const SaveDataPreview& old)
    {
        return !Newest(old.uuid, false) || (old.inRift == false && !Newest(old.uuid, true));
    }
    bool TellsOfOneOutside(const std::string& run) const
    {
        return std::ranges::any_of(list, [&](const SaveDataPreview& save)
                                   { return save.uuid == run && save.inRift == false; });
    }
    // Marks the newest save from outside a rift: for the present run if it is in a rift, and for each run
    // whose newest save is in one.
    void MarkWaysBack()
    {
        std::set<std::string> seen, locked;
        if (GameParty::partyData->IsInRift())
            locked.insert(GameParty::partyData->uuid);
        for (const SaveDataPreview& save : list)
            if (seen.insert(save.uuid).second && save.inRift == true)
                locked.insert(save.uuid);
        for (const std::string& run : locked)
            if (SaveDataPreview* wayBack = Newest(run, true))
                wayBack->isWayBack = true;
    }

private:
    SaveDataPreview* Newest(const std::string& run, bool fromOutside)
    {
        for (auto save = list.begin(); save != list.end();)
            if (save->uuid != run || (fromOutside && save->inRift != false))
                ++save;
            else if (CanBeLoaded(*save))
                return &*save;
            else
                save = list.erase(save);
        return nullptr;
    }
    bool CanBeLoaded(const SaveDataPreview& save)
    {
        const std::string& file = save.saveFileName;
        if (!loadable.contains(file) && ReadSave(autoSaveDirPath + file))
            loadable.insert(file);
        return loadable.contains(file);
    }

    std::set<std::string> loadable;
};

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
    if (!MaySave())
        return false;
    const int former = std::exchange(GameParty::partyData->saveIndex, index);
    const bool saved = PreparedSave(SlotName(index), CreateSaveData()).Store(saveDirPath);
    if (!saved)
        GameParty::partyData->saveIndex = former;
    return saved;
}

bool SaveManager::AutoSaveData()
{
    return MaySave() && StoreAutoSave(AutoSave());
}

bool SaveManager::SaveForClosing()
{
    // A story that has nothing more to tell is over.
    GainPanel::TakeAllAsRead();
    if (!Script::Unfinished())
        ForgetStory();
    if (!beforeStory)
        return AutoSaveData();
    auto enriched = WithGains(*beforeStory);
    return StoreAutoSave(enriched ? std::move(*enriched) : *beforeStory, &leftAs);
}

void Script::BeforeTelling()
{
    SaveManager::KeepForClosing();
}

void SaveManager::KeepForClosing()
{
    if (beforeStory || !MaySave())
        return;
    StoryGains::Begin();
    const GridPos here = std::exchange(GameParty::Pos(), steppedFrom.value_or(GameParty::Pos()));
    beforeStory.emplace(AutoSave());
    GameParty::Pos() = here;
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
        [prepared = AutoSave()]() mutable { return StoreAutoSave(std::move(prepared)); });
    ThreadManager::RunTask([task] { (*task)(); });
    RVTimer::StartDontDestroyTimer(0, 0,
                                   [stored = task->get_future().share()](RVTimerData& timer)
                                   {
                                       if (stored.wait_for(std::chrono::seconds(0)) !=
                                           std::future_status::ready)
                                           return;
                                       // The message of success waits until no other toast shows.
                                       if (stored.get() && !ToastManager::Words().empty())
                                           return;
                                       timer.repeatCount = 1;
                                       ToastManager::ShowToast(stored.get() ? "自动保存" : "保存失败！");
                                   });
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
    return Files::Exists(saveDirPath + SlotName(index) + saveFileSuffix);
}

std::unique_ptr<SaveData> SaveManager::GetSaveData(int index)
{
    auto save = ReadSave(saveDirPath + SlotName(index) + saveFileSuffix);
    // Somebody may have copied it from another slot.
    if (save)
        save->partyData->saveIndex = index;
    return save;
}

std::unique_ptr<SaveData> SaveManager::GetAutoSaveData(const SaveDataPreview& saveDataPreview)
{
    return ReadSave(autoSaveDirPath + saveDataPreview.saveFileName);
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
    std::vector<std::optional<SaveDataPreview>> previews(maxSaveCount);
    for (int i = 0; i < maxSaveCount; i++)
        if (const std::string file = SlotName(i) + saveFileSuffix; IsTaken(i))
            previews[static_cast<std::size_t>(i)] =
                Preview(saveDirPath, file,
                        [&](const SaveDataPreview& read) { return IsUntouched(saveDirPath, file, read); });
    return previews;
}

std::vector<SaveDataPreview> SaveManager::GetAutoSaveDataPreivews()
{
    // Waits for an autosave that is still being written, and deletes what a crash has left half written.
    ThreadManager::Wait();
    for (const std::string& file : Files::List(autoSaveDirPath, autoSaveFile, ".new"))
        Files::Delete(autoSaveDirPath + file);
    std::vector<std::string> files = Files::List(autoSaveDirPath, autoSaveFile, saveFileSuffix);
    std::ranges::sort(files, std::greater(), TimeOfAutoSave);
    AutoSaves saves;
    for (const std::string& file : files)
    {
        const bool isOld = saves.IsFull() && TimeOfAutoSave(file) > 0;
        bool wasRead = false;
        auto preview = Preview(
            autoSaveDirPath, file,
            [&](const SaveDataPreview& read)
            {
                return IsUntouched(autoSaveDirPath, file, read) &&
                       (read.inRift || (!isOld && saves.TellsOfOneOutside(read.uuid)));
            },
            &wasRead);
        // A file that can't be read just now, because of a failing disk or missing rights, may be whole and
        // stays.
        if (isOld && (preview ? !saves.IsNeeded(*preview) && saves.IsFull() : wasRead))
        {
            Files::Delete(autoSaveDirPath + file);
            Files::Delete(autoSaveDirPath + PreviewFileOf(file));
        }
        else if (preview)
        {
            preview->saveTime = TimeOfAutoSave(file);
            saves.list.push_back(std::move(*preview));
        }
    }
    saves.MarkWaysBack();
    return std::move(saves.list);
}
