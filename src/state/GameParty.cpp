#include "state/GameParty.h"

#include "Application.h"
#include "Time.h"
#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/CharacterConfig.h"
#include "config/registries/ItemConfig.h"
#include "foundation/effects/RVTimer.h"
#include "foundation/telling/EventCallback.h"
#include "foundation/views/LoadingCanvas.h"
#include "foundation/views/ToastManager.h"
#include "state/GameData.h"
#include "state/GamePartyData.h"
#include "state/StoreAccountManager.h"
#include "state/StoreTools.h"
#include "state/progress/InheritData.h"
#include "state/progress/StarDiskManager.h"
#include "state/saves/SaveData.h"
#include "state/saves/SaveManager.h"
#include "story/SpecialEvent.h"
#include "tasks/RewardTaskMgr.h"
#include "world/events/GameEventManager.h"
#include "world/events/MapRefreshEvent.h"

namespace
{

constexpr CityIndex startCity = CityIndex::灵汐派;
constexpr int startGold = 100, startStamina = 50;

// False, with a toast, while the rules forbid to play.
bool MayPlay()
{
    if (!StoreAccountManager::addictionFlag)
        return true;
    ToastManager::ShowToast("防沉迷检测未通过，当前无法进入游戏！");
    LoadingCanvas::LoadingEnd();
    return false;
}

bool HasAccount()
{
    const bool has = StoreAccountManager::HasAccount();
    if (!has)
        LoadingCanvas::LoadingEnd();
    return has;
}

void Inherit(const InheritData& chosen)
{
    const InheritObject& offer = chosen.inheritObject;
    if (GameCharacter* character = CharacterConfig::GetGameCharacter(offer.characterIndex))
    {
        // Gives them enough favour to be recruited again after the story has sent them home.
        character->WinOver();
        GameParty::RecruitCharacter(*character, false, false);
    }
    else if (offer.gameItem)
        GameParty::GainItem(offer.gameItem);
    else
        for (const ItemCount& each : offer.items)
        {
            const int count = each.count * static_cast<int>(chosen.count);
            const ItemData* item = ItemConfig::GetItemData(each.index);
            const bool stacks = !item || !item->independent;
            for (int i = 0; i < (stacks ? 1 : count); i++)
                GameParty::GainItem(each.index, stacks ? count : 1);
        }
}

// Counts the seconds of play, through loads and menus too.
class PlayClock : public stage::Component
{
    void OnFrame() override
    {
        if (!GameParty::gameStart)
            return;
        seconds += stage::Time::FullFrameSeconds();
        const int whole = static_cast<int>(seconds);
        GameParty::partyData->gameDuration += whole;
        seconds -= static_cast<float>(whole);
    }
    float seconds = 0;
};

// A finished run is scored anew each time its save is loaded; the best score stays.
void SettleFinishedStory()
{
    const bool finished = GameData::GetVariable(VariableIndex::最终决战) >= 8 &&
                          GameData::GetVariable(VariableIndex::九转乾坤阵) == 0;
    if (!finished)
        return;
    const bool inCity = GameParty::CityIndex() != CityIndex::Null;
    (inCity ? EventCallback::citySenceCallback : EventCallback::worldSenceCallback) =
        SpecialEvent::ShowGamePassEvent;
}

// Replaces every store of the run with that of the save, except the registries of characters and actors.
void ReplaceStores(SaveData& saveData)
{
    GameData::SetInstance(saveData.gameData ? std::make_unique<GameData>(std::move(*saveData.gameData))
                                            : nullptr);
    GameEventManager::LoadSaveData(std::move(*saveData.randomEventList),
                                   std::move(*saveData.radnomRefreshData));
    RewardTaskMgr::taskDic = std::move(*saveData.rewardTaskDic);
    MaskTilemap::exploredDic = std::move(*saveData.exploredDic);
    MapFixedEvent::mapEventDatas = std::move(*saveData.mapEventDatas);
    MapRefreshEvent::mapEventRefreshDatas = std::move(*saveData.mapEventRefreshDatas);
    GameParty::partyData = std::move(saveData.partyData);
}

void EnterPlay()
{
    GameParty::GotoCurrentScence();
    GameParty::gameStart = true;
    SaveManager::autoSaveTicks = stage::Application::Ticks();
    GameParty::StartTimekeeping();
}

} // namespace

void GameParty::StartNewGame(int level)
{
    StartNewGame(level, {});
}

void GameParty::StartNewGame(int level, const std::vector<InheritData>& inheritDatas)
{
    if (!MayPlay() || (stage::Application::IsMobile() && !HasAccount()))
        return;
    EndGame();
    SaveData empty;
    LoadSaveData(empty);
    partyData->level = level;
    partyData->cityIndex = startCity;
    partyData->uuid = std::to_string(stage::Application::Ticks());
    partyData->userId = CurrentUserId();
    partyData->gold = startGold;
    partyData->stamina = startStamina;
    partyData->loansAreBack = true;
    RecruitCharacter(CharacterIndex::zud, false);

    RewardTaskMgr::RefreshRewardTask();
    CharacterConfig::EveryOneRefreshEntrustTask();
    CharacterConfig::InitCharacters();
    ActorConfig::InitActors();
    RefreshAllShopItems();
    RefreshAllPrestigeItems();
    for (const InheritData& chosen : inheritDatas)
        Inherit(chosen);
    EnterPlay();
}

void GameParty::StartGame(std::unique_ptr<SaveData> saveData)
{
    if (!saveData)
        return EnterPlay();
    if (!HasAccount() || !MayPlay())
        return;
    SaveManager::ForgetStory();
    LoadSaveData(*saveData);
    RepairOldRun();
    // For players who did these things before there were achievements for them.
    if (GameData::GetVariable(VariableIndex::圣天教主线) >= 10)
        StoreTools::UnlockAchievement(AchievementID::击败落华寺僧人BOSS);
    if (GameData::GetVariable(VariableIndex::破界珠支线) >= 2)
        StoreTools::UnlockAchievement(AchievementID::寻找破界珠);
    SettleFinishedStory();
    EnterPlay();
}

void GameParty::LoadSaveData(SaveData& saveData)
{
    EventCallback::ClearCallback();
    if (saveData.characterDic)
        CharacterConfig::LoadCharacter(std::move(*saveData.characterDic));
    if (saveData.actorDic)
        ActorConfig::LoadActor(std::move(*saveData.actorDic));
    ReplaceStores(saveData);
    partyData->LoadSaveData();
    for (const auto& [index, character] : CharacterConfig::GetInstance().characterDic)
        if (character->randomTask)
            character->randomTask->InitWithIndex();
}

void GameParty::EndGame()
{
    gameStart = false;
    SaveManager::ForgetStory();
    // Keeps these alive for a moment, because the old scene shows them until the next one is there.
    struct Past
    {
        std::shared_ptr<GamePartyData> party = partyData;
        std::unique_ptr<CharacterConfig> characters = CharacterConfig::TakeInstance();
        std::unique_ptr<ActorConfig> actors = ActorConfig::TakeInstance();
    };
    RVTimer::StartDontDestroyTimer(0, 1, 1, [past = std::make_shared<Past>()](RVTimerData&) {});
    SaveData empty;
    ReplaceStores(empty);
    StarDiskManager::UpdateAttributeDic();
}

void GameParty::StartTimekeeping()
{
    RVCommonObject::DontDestroyObject().Get<PlayClock>();
}

std::string GameParty::GetGameDurationString(int gameDuration)
{
    const int hours = gameDuration / 3600, minutes = gameDuration / 60 % 60;
    const std::string seconds = std::to_string(gameDuration % 60) + "秒";
    if (hours == 0 && minutes == 0)
        return seconds;
    return (hours > 0 ? std::to_string(hours) + "小时" : "") + std::to_string(minutes) + "分" + seconds;
}

std::string GameParty::CurrentUserId()
{
    return stage::Application::IsMobile() ? StoreAccountManager::StoreUserId() : StoreTools::userId;
}
