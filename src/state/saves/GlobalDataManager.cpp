#include "state/saves/GlobalDataManager.h"

#include "Application.h"
#include "config/names/ItemIndex.h"
#include "foundation/views/ToastManager.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "state/saves/SaveManager.h"

#include <algorithm>

using stage::Files;

static const std::string globalFilePath = std::string(SaveManager::rootDirPath) + "/global.sav";
static const std::string copyPath = globalFilePath + ".copy";

static std::unique_ptr<GlobalData> Read()
{
    if (auto record = SaveManager::GetOjectFromFile<GlobalData>(globalFilePath))
    {
        if (!Files::Exists(copyPath))
            SaveManager::SaveObjectToFile(*record, copyPath);
        return record;
    }
    auto copy = SaveManager::GetOjectFromFile<GlobalData>(copyPath);
    if (copy && GlobalDataManager::Save(*copy))
        ToastManager::ShowToast("通关记录受损，已用备份补全。");
    return copy;
}

GlobalData& GlobalDataManager::GetGlobalData(bool regetFlag)
{
    if (regetFlag || !currentGlobalData)
        currentGlobalData = Read();
    if (!currentGlobalData)
        currentGlobalData = std::make_unique<GlobalData>();
    return *currentGlobalData;
}

std::optional<SettlementData> GlobalDataManager::GetSettlementData(const std::string& saveID)
{
    const auto& runs = GetGlobalData(true).dataDic;
    const auto run = runs.find(saveID);
    const std::string user = GameParty::CurrentUserId();
    if (run == runs.end() || user.empty() || run->second.userId != user)
        return std::nullopt;
    return run->second;
}

static std::vector<const SettlementData*> OwnRuns()
{
    std::vector<const SettlementData*> own;
    const std::string user = GameParty::CurrentUserId();
    for (const auto& [uuid, run] : GlobalDataManager::GetGlobalData(true).dataDic)
        if (!user.empty() && run.userId == user)
            own.push_back(&run);
    return own;
}

static bool IsPiece(const GameItemPtr& item)
{
    return item && item->itemIndex != ItemIndex::Item_null;
}

GameItemList GlobalDataManager::GetTrialItems()
{
    GameItemList items;
    for (const SettlementData* run : OwnRuns())
        std::ranges::copy_if(run->inheritItems, std::back_inserter(items), IsPiece);
    return items;
}

int GlobalDataManager::GetGameScore()
{
    int best = 0;
    for (const SettlementData* run : OwnRuns())
        best = std::max(best, run->totalScore != 0 ? run->totalScore : std::min(run->point * 3, 5000));
    return best;
}

static void Enter(const std::string& uuid, SettlementData run)
{
    GlobalData& global = GlobalDataManager::GetGlobalData(true);
    SettlementData& stored = global.dataDic[uuid];
    if (stored.totalScore > run.totalScore)
        return;
    for (std::size_t i = 0; i < stored.inheritItems.size(); i++)
        if (i >= run.inheritItems.size() || !IsPiece(run.inheritItems[i]))
            run.SetInheritItem(stored.inheritItems[i], i);
    stored = std::move(run);
    if (!GlobalDataManager::Save(global))
        ToastManager::ShowToast("保存失败！");
}

void GlobalDataManager::SettleSaveData(SettlementData settlementData)
{
    if (GameParty::CurrentUserId().empty())
    {
        ToastManager::ShowToast("当前用户数据异常，该存档无法结算！");
        return;
    }
    const std::string& uuid = GameParty::partyData->uuid;
    if (uuid.empty())
    {
        ToastManager::ShowToast("该存档编号存在异常！");
        return;
    }
    // Another instance of the game may settle its own run at this moment.
    Files::WhileLocked([&] { Enter(uuid, std::move(settlementData)); });
}

bool GlobalDataManager::Save(const GlobalData& globalData)
{
    // A file that can't be read is set aside, since it may still be repaired by hand.
    const bool broken =
        Files::Exists(globalFilePath) && !SaveManager::GetOjectFromFile<GlobalData>(globalFilePath);
    const std::string aside = globalFilePath + ".broken" + std::to_string(stage::Application::Ticks());
    if (broken && !Files::Rename(globalFilePath, aside))
        return false;
    return SaveManager::SaveObjectToFile(globalData, globalFilePath) &&
           SaveManager::SaveObjectToFile(globalData, copyPath);
}

static std::string OwnerOfBestRun()
{
    const auto& runs = GlobalDataManager::GetGlobalData(true).dataDic;
    const auto best =
        std::ranges::max_element(runs, {}, [](const auto& run) { return run.second.totalScore; });
    return best == runs.end() ? "" : best->second.userId;
}

static std::vector<std::optional<SaveDataPreview>> AllSaves()
{
    auto saves = SaveManager::GetAllSaveDataPreviews();
    std::ranges::copy(SaveManager::GetAutoSaveDataPreivews(), std::back_inserter(saves));
    return saves;
}

static std::string OwnerOfNewestSave()
{
    const auto saves = AllSaves();
    const auto newest =
        std::ranges::max_element(saves, {}, [](const auto& save) { return save ? save->saveTime : -1; });
    return *newest ? (*newest)->userId : "";
}

// Whether the user may own any file here. True if the record can't be read, since it may hold their runs.
static bool MayHaveAny(const std::string& user)
{
    const auto& runs = GlobalDataManager::GetGlobalData(true).dataDic;
    return (runs.empty() && Files::Exists(globalFilePath)) ||
           std::ranges::any_of(runs, [&](const auto& run) { return run.second.userId == user; }) ||
           std::ranges::any_of(AllSaves(), [&](const auto& save) { return save && save->userId == user; });
}

std::string GlobalDataManager::FindOwner(const std::string& present)
{
    if (!present.empty() && MayHaveAny(present))
        return present;
    std::string id = OwnerOfBestRun();
    if (id.empty())
        id = OwnerOfNewestSave();
    if (!id.empty() && present.empty())
        ToastManager::ShowToast("账号文件遗失，已据存档寻回。");
    return id;
}
