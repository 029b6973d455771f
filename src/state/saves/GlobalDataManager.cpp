#include "state/saves/GlobalDataManager.h"

#include "Application.h"
#include "config/names/ItemIndex.h"
#include "foundation/views/ToastManager.h"
#include "state/GameParty.h"
#include "state/saves/SaveManager.h"

#include <algorithm>

using stage::Files;

static const std::string globalFilePath = std::string(SaveManager::rootDirPath) + "/global.sav";

GlobalData& GlobalDataManager::GetGlobalData(bool regetFlag)
{
    if (regetFlag || !currentGlobalData)
        currentGlobalData = SaveManager::GetOjectFromFile<GlobalData>(globalFilePath);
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
    GlobalData& global = GetGlobalData(true);
    SettlementData& stored = global.dataDic[uuid];
    if (stored.totalScore > settlementData.totalScore)
        return;
    for (std::size_t i = 0; i < stored.inheritItems.size(); i++)
        if (i >= settlementData.inheritItems.size() || !IsPiece(settlementData.inheritItems[i]))
            settlementData.SetInheritItem(stored.inheritItems[i], i);
    stored = std::move(settlementData);
    if (!Save(global))
        ToastManager::ShowToast("保存失败！");
}

bool GlobalDataManager::Save(const GlobalData& globalData)
{
    // One that can't be read may still be mended by hand.
    const bool broken =
        Files::Exists(globalFilePath) && !SaveManager::GetOjectFromFile<GlobalData>(globalFilePath);
    const std::string aside = globalFilePath + ".broken" + std::to_string(stage::Application::Ticks());
    if (broken && !Files::Rename(globalFilePath, aside))
        return false;
    return SaveManager::SaveObjectToFile(globalData, globalFilePath);
}
