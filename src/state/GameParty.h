#pragma once

#include "config/Names.h"
#include "foundation/FunctionRef.h"
#include "foundation/GridPos.h"
#include "foundation/Listeners.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

class GameActor;
class GameCharacter;
class GameItem;
class GameTask;
struct GamePartyData;
struct GameRewards;
struct InheritData;
struct ItemData;
struct PartyBuff;
struct SaveData;
struct SecretPlaceData;
struct SecretPlaceInfo;
struct StatisticsData;
using GameItemPtr = std::shared_ptr<GameItem>;
using GameItemList = std::vector<GameItemPtr>;
using GameTaskPtr = std::shared_ptr<GameTask>;
using GameTaskList = std::vector<GameTaskPtr>;

// The party: its people, purse, bag, tasks, time and place, and the life of a run from its first
// morning to the title. Everything of it that is saved stands in `partyData`, which is always there;
// before a game it is empty.
class GameParty
{
public:
    static std::shared_ptr<GamePartyData> partyData;

    // The life of a run. What is refused says why and changes nothing.
    static void StartNewGame(int level);
    static void StartNewGame(int level, const std::vector<InheritData>& inheritDatas);
    // Enters play with a save, or with the run that is there.
    static void StartGame(std::unique_ptr<SaveData> saveData);
    // Hands every part of a save to its owner.
    static void LoadSaveData(SaveData& saveData);
    // Leaves play and empties every store of the run. The caller then loads the title scene.
    static void EndGame();
    static inline bool gameStart = false;
    // Begins to count the seconds of play into the run's record. Calling it again changes nothing.
    static void StartTimekeeping();
    static std::string GetGameDurationString(int gameDuration);
    // The account that plays; empty without one.
    static std::string CurrentUserId();

    // Scenes. They load between frames, so the caller's code runs to its end in the old one.
    static void GotoScene(SceneIndex placeIndex);
    // Shows the loading screen and loads the party's dungeon, else its city, else the map.
    static void GotoCurrentScence();
    static void SendSceneWillChangeAction(SceneIndex placeIndex);
    static bool isInWorldScene() { return CityIndex() == none<::CityIndex> && !InSecretPlace(); }
    static void LeaveCity();
    static void LeaveSecretPlace(SecretPlaceIndex placeIndex);
    // Nullptr outside dungeons.
    static ::SecretPlaceData* SecretPlaceData();
    static void SetSecretPlaceData(std::unique_ptr<::SecretPlaceData> place);
    static bool InSecretPlace() { return SecretPlaceData() != nullptr; }
    static SecretPlaceInfo& GetSecretPlaceInfo(SecretPlaceIndex secretPlaceType);
    // Of the dungeon that the party is in; nullptr outside.
    static SecretPlaceInfo* GetSecretPlaceInfo();
    // Makes the dungeon's record if it has none. If asked, the days until its extra rewards count from now.
    // Nobody calls it yet.
    static void RefreshSecretPlaceInfo(SecretPlaceIndex secretPlaceType, bool refreshExtraRewardTime);

    // Checkpoints in memory, for fights that must not be lost. What the player chose since, auto battle
    // and quick slots, outlives going back.
    static void TemporarySave();
    static void SpareSave();
    static void TemporaryLoad();
    static void TemporaryLoad(bool showAlert, Action<SaveData&> callback = {});
    // Asks whether to fight again or to go back to the spare one.
    static void TemporaryAndSpareLoad(Action<SaveData&> callback = {});

    // Where the party is. Each can be assigned to.
    static ::CityIndex& CityIndex();
    static int& RegionIndex();
    static int& SubRegionIndex();
    static std::vector<::CityIndex>& ExploredCity();
    static GridPos& Pos();
    static ::Direction& Direction();
    static ::Direction& Face();

    static std::map<EnemyIndex, int>& EnemyAtlasDic();
    static int& StartPoint();
    static std::map<StarDiskIndex, int>& StarPartyDic();
    static ::StatisticsData& StatisticsData();

    // Its people. Recruiting a member again shows the toast and changes nothing else.
    static std::vector<GameCharacter*>& GameCharacters();
    static std::vector<GameActor*> GameBattlers();
    static bool IsCharacterInTeam(CharacterIndex characterIndex);
    static void RecruitCharacter(CharacterIndex index, bool showToast = true);
    static void RecruitCharacter(GameCharacter& character, bool initLevel, bool showToast);
    // Raises level and breakthroughs to the least with which this companion joins, and heals them.
    static void RecruitCharacterInit(GameCharacter& character);
    static void ExpelCharacter(CharacterIndex index, bool showToast = true);
    static void ExpelCharacter(std::vector<CharacterIndex> indexList, bool showToast = true);
    static void TriggerCharacterSortCallback();

    // The line-up, by place on the field; Null for an empty one. Each read puts it in order, so take it
    // once: strangers and those too many lose their places, and somebody always fights.
    static std::vector<CharacterIndex>& EmbattleIndexList();
    static int GetMaxEmbattleCount();
    static int GetEmbattleCount();
    static std::vector<CharacterIndex> GetEmbattleIndexList();
    static std::vector<GameActor*> GetEmbattleActorList();
    // Who lends a hand from behind; put in order like the line-up.
    static std::vector<CharacterIndex>& AssistIndexList();
    static int GetMaxAssistCount();
    // With nullptr for an empty place.
    static std::vector<GameActor*> GetAssistActorList();
    static bool SetAssistActor(const GameActor& actor, int index);

    // Time, in steps, and what it brings back.
    static constexpr int stepPerHour = 50, hourPerDay = 12, stepPerDay = stepPerHour * hourPerDay;
    static int Time();
    static void TimeElapse(int value);
    static std::string GetCurrentTimeString();
    static std::string GetCurrentTimeString(int time, bool showHour);
    static int GetStamina();
    // A negative value spends. Capped at the maximum; it may fall below 0.
    static void GainStamina(int value);
    static int GetMaxStamina() { return GetMaxStamina(PrestigeLevel()); }
    static int GetMaxStamina(int level) { return MaxStaminaDefault + 10 * (level - 1); }
    static int DailyStaminaRecover() { return DailyStaminaRecover(PrestigeLevel()); }
    static int DailyStaminaRecover(int level) { return level + 11; }
    static void RefreshAllShopItems();
    static void RefreshAllPrestigeItems();
    // Days until the boards, the shops and the prestige shops are renewed; at least 1.
    static int GetRewardTaskRefreshDays() { return DaysLeft(rewardTaskRefreshInterval); }
    static int GetShopRefreshDays() { return DaysLeft(ShopItemRefreshInterval); }
    static int GetPrestigeShopRefreshDays() { return DaysLeft(PrestigeItemRefreshInterval); }

    // The purse.
    static int Gold();
    // A negative value pays. The purse never falls below 0, so ask before paying.
    static void GainGold(int value);
    static int Prestige();
    static int PrestigeLevel();
    static int TotalPrestige();
    static void GainPrestige(int value);
    static int GetPrestigeLevelUpValue();
    static float GetPrestigeDiscount();
    static float GetPrestigeExpAddtion();

    // The bag. Gold, prestige and star stones among the items go where they belong.
    static GameItemList& ItemList();
    static GameItemList GetItemList(FunctionRef<bool(const ItemData&)> filter);
    // Of one or several kinds, from this level and grade on.
    static GameItemList GetItemListWithType(ItemType itemType, int level, int grade);
    static GameItemList GetItemListWithType(ItemType itemType, int grade = 0);
    static GameItemList GetItemListWithType(const std::vector<ItemType>& itemTypes, int level, int grade);
    static GameItemList GetItemListWithType(EquipmentType type, int level, int grade);
    static GameItemList GetItemListWithType(const std::vector<EquipmentType>& types, int level, int grade);
    static GameItemList GetItemListWithType(WeaponType type, int level, int grade);
    static GameItemList GetItemListWithType(const std::vector<WeaponType>& types, int grade);
    static bool Has(const GameItem& item);
    static int GetCountOfItem(ItemIndex index);
    // Whether the party has all of them. With `checkIndependent` a single piece must be that very object;
    // without, any of its kind will do.
    static bool IsItemEnough(const GameItemList& items, bool checkIndependent = true);
    static bool IsItemEnough(const GameItemPtr& item, bool checkIndependent = true);
    static void GainItem(const GameItemPtr& item);
    static void GainItem(ItemIndex index, int count);
    static void GainItemList(const GameItemList& items);
    static void LoseItem(const GameItemPtr& item);
    static void LoseItem(ItemIndex index, int count);
    static void LoseItemList(const GameItemList& items);
    static GameActor* GetEquipmentOwner(const GameItem& item);
    // A new item for each quick slot, with the bag's count of that kind; Item_null for an empty slot.
    static GameItemList GetQuickItems();
    static void SetQuickItem(ItemIndex itemIndex, int index);
    // Everybody named gets all the experience; by default that is the whole party.
    static void GainRewards(const GameRewards& rewards);
    static void GainRewards(const GameRewards& rewards, const std::vector<GameActor*>& gameActors,
                            float expRate);
    static void SendItemChangeAction();

    // Tasks. What takes one off a list takes it by value, since it may be named by its place there.
    static GameTaskList& AcceptTasks();
    static GameTaskList& CompletedTasks();
    static GameTaskList& GetTrackTasks();
    static bool& ShowTaskTips();
    // The first one of this index, or null.
    static GameTaskPtr GetAcceptTask(GameTaskIndex taskIndex);
    static GameTaskList GetAcceptTasks(GameTaskIndex taskIndex);
    static GameTaskList GetMainTasks(bool includeCompleted);
    static GameTaskList GetSideTasks(bool includeCompleted);
    static GameTaskList GetRewardTasks();
    static GameTaskList GetEntrustTasks();
    // Bounties and errands together.
    static GameTaskList GetRandomTasks();
    // Whether the party has accepted an errand of this person's.
    static bool IsClient(CharacterIndex character);
    static bool AcceptTask(const GameTaskPtr& newTask);
    // Takes what was asked for; the callback hears whether there was such a task.
    static void CompleteTask(GameTaskIndex taskIndex, Action<bool> callback = {});
    static void CompleteTask(GameTaskPtr task, Action<bool> callback = {});
    // Like CompleteTask, but takes no items. False, with a toast, for a task that isn't accepted.
    static bool Complete(GameTaskPtr task);
    static bool GiveUpRandomTask(GameTaskPtr task);
    static void GiveUpTrackTask(GameTaskPtr task);
    static void AddTrackTask(const GameTaskPtr& task);
    // Rebuilds the texts and items of an accepted task from the story's variables; nothing for any other.
    static void ReloadMainAndSideTask(GameTaskIndex taskIndex, bool sendChangeAction = true);
    static void SendTaskChangeAction();
    static void SendTrackTaskChangeAction();

    // Grants a random buff with the chance `rate`, which grows with the difficulty. Only then the callback
    // runs.
    static void AddWorldMapBuff(float rate, Action<const PartyBuff&> callback = {});
    static float GetWorldMapBuffValue(AttributeType attributeType);
    static void SendWorldBuffChangeAction();

    static constexpr int MaxPrestigeLevel = 16;
    static constexpr float PrestigeDiscountRate = 0.02f, PrestigeExpAddtion = 0.04f;
    static constexpr int MaxStaminaDefault = 100;
    static constexpr int rewardTaskMaxCount = 15;
    // In days.
    static constexpr int ShopItemRefreshInterval = 10, PrestigeItemRefreshInterval = 10;
    static constexpr int rewardTaskRefreshInterval = 5, carryItemsRefreshInterval = 5;

    // Each hears the new amount.
    static Listeners<int> goldChangeActions, prestigeChangeActions, staminaChangeActions, timeChangeActions;
    static Listeners<> itemChangeActions, taskChangeActions, trackTaskChangeActions, worldMapBuffChangeAction,
        characterSortCallback;
    // Hears the member, and true if they joined, false if they left.
    static Listeners<GameCharacter&, bool> characterListChangeCallback;
    static Listeners<SceneIndex> sceneWillChangeActions;

private:
    static int DaysLeft(int interval) { return interval - Time() / stepPerDay % interval; }
    static GameTaskList TasksOf(GameTaskType type, bool includeCompleted);

    // The whole run as text, and whose run it was.
    struct Checkpoint
    {
        std::string uuid, text;
    };
    static void Take(Checkpoint& checkpoint);
    static bool IsOfThisRun(const Checkpoint& checkpoint);
    static void GoBack(const Checkpoint& checkpoint, const std::string& failure,
                       const Action<SaveData&>& callback);
    static void EnterPlay();

    static Checkpoint temporaryDataString, spareDataString;
};
