#include "Random.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/PartyBuffIndex.h"
#include "config/names/StarDiskIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/CharacterConfig.h"
#include "state/GameData.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "state/Playing.h"
#include "state/progress/InheritData.h"
#include "state/progress/StatisticsData.h"
#include "state/saves/SaveData.h"
#include "state/saves/SaveManager.h"
#include "tasks/GameTask.h"

using enum CharacterIndex;
using Indexes = std::vector<CharacterIndex>;

namespace
{

using PartyTest = Playing;

TEST_F(PartyTest, ANewRunBeginsAtHome)
{
    NewGame("困难");
    const GamePartyData& party = *GameParty::partyData;
    EXPECT_EQ(party.level, 1);
    EXPECT_EQ(party.gold, 100);
    EXPECT_EQ(party.stamina, 50);
    EXPECT_EQ(party.cityIndex, CityIndex::灵汐派);
    EXPECT_EQ(party.userId, GameParty::CurrentUserId());
    EXPECT_FALSE(party.uuid.empty());
    EXPECT_EQ(GameParty::GetEmbattleIndexList(), Indexes{zud});
    EXPECT_EQ(party.shopItemDicTavern.size(), 200u);
}

TEST_F(PartyTest, InheritsWhatWasChosen)
{
    const InheritData friendly{{.characterIndex = 凛月}}, kept{{.gameItem = MakeItem(ItemIndex::龙纹剑)}},
        things{{.items = {{ItemIndex::止血草, 3}, {ItemIndex::龙纹剑, 3}, {ItemIndex::金钱, 50}}}, 2};
    GameParty::StartNewGame(0, {friendly, kept, things});
    EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::止血草), 6);
    EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::龙纹剑), 7);
    EXPECT_EQ(GameParty::Gold(), 200);
    EXPECT_TRUE(GameParty::IsCharacterInTeam(凛月));
    EXPECT_EQ(ActorConfig::GetGameActor(凛月)->level, 1);
    // The story may send her home, and what was paid for her isn't lost.
    EXPECT_TRUE(CharacterConfig::GetGameCharacter(凛月)->IsWonOver());
}

TEST_F(PartyTest, WhoeverJoinsStepsIntoTheLineUpWhileThereIsRoom)
{
    for (const CharacterIndex one : {zud, 凛月, 牛半山, 杨成})
        GameParty::RecruitCharacter(one, false);
    EXPECT_EQ(GameParty::GetEmbattleIndexList(), (Indexes{zud, 凛月, 牛半山}));
    EXPECT_EQ(ActorConfig::GetGameActor(杨成)->level, 3);

    GameParty::StarPartyDic() = {{StarDiskIndex::出战人数Ⅱ, 2}, {StarDiskIndex::助战位, 1}};
    GameParty::RecruitCharacter(萧凌云);
    EXPECT_EQ(Toast(), "萧凌云加入队伍！");
    EXPECT_EQ(GameParty::GetEmbattleIndexList(), (Indexes{zud, 凛月, 牛半山, 萧凌云}));

    EXPECT_TRUE(GameParty::SetAssistActor(*ActorConfig::GetGameActor(凛月), 0));
    EXPECT_FALSE(GameParty::SetAssistActor(*ActorConfig::GetGameActor(凛月), 1));
    EXPECT_EQ(GameParty::GetEmbattleIndexList(), (Indexes{zud, 牛半山, 萧凌云}));
    EXPECT_EQ(GameParty::AssistIndexList(), Indexes{凛月});

    GameParty::ExpelCharacter({zud, 牛半山, 萧凌云, 唐风});
    EXPECT_EQ(Toast(), "弈长风、牛半山、萧凌云离队！");
    EXPECT_EQ(GameParty::GetEmbattleIndexList(), (Indexes{凛月, 杨成})) << "somebody always fights";
    EXPECT_EQ(GameParty::AssistIndexList(), Indexes{Null});

    GameParty::ExpelCharacter(唐风);
    EXPECT_NE(Toast(), "离队！") << "nobody has left";
}

TEST_F(PartyTest, WhoeverIsBroughtAlongByTheStoryIsFarEnoughThoughAMemberAlready)
{
    GameParty::RecruitCharacter(*CharacterConfig::GetGameCharacter(封玲露), false, false);
    GameActor& bought = *ActorConfig::GetGameActor(封玲露);
    EXPECT_EQ(bought.level, 1);
    GameParty::RecruitCharacter(封玲露);
    EXPECT_EQ(bought.level, 25);
    EXPECT_EQ(bought.breachCount, 3);
    bought.level = 30;
    GameParty::RecruitCharacter(封玲露);
    EXPECT_EQ(bought.level, 30);
    EXPECT_EQ(GameParty::GameCharacters().size(), 1u);
}

TEST_F(PartyTest, WhoeverLeavesTakesWhatTheyBroughtAndNoMore)
{
    GameParty::StartNewGame(0);
    GameParty::RecruitCharacter(唐风);
    GameActor& actor = *ActorConfig::GetGameActor(唐风);
    const GameItemList own = actor.equipmentSlots.GetEquipmmentList();
    const GameItemPtr spear = MakeItem(ItemIndex::孤星枪), armour = MakeItem(ItemIndex::勇者战甲),
                      stone = MakeItem(ItemIndex::寒霜魂石_4_4), myth = MakeItem(ItemIndex::孤星枪);
    GameParty::GainItemList({spear, armour, stone});
    ASSERT_TRUE(actor.EquipmentAdd(spear) && actor.EquipmentAdd(armour));
    actor.SoulStoneSlotList()[0].SetSoulStone(stone);
    EXPECT_EQ(GameParty::ItemList(), own);

    GameParty::ExpelCharacter(唐风);
    EXPECT_EQ(Toast(), "唐风离队！\n借去的东西已放回背包");
    EXPECT_EQ(GameParty::ItemList(), (GameItemList{spear, armour, stone}));
    GameParty::RecruitCharacter(唐风);
    EXPECT_EQ(actor.equipmentSlots.GetEquipmmentList(), own);

    own.front()->mythItem = myth;
    GameParty::ExpelCharacter(唐风);
    EXPECT_TRUE(GameParty::Has(*myth));
    EXPECT_EQ(actor.equipmentSlots.GetEquipmmentList(), own);
}

TEST_F(PartyTest, WhoeverIsAwayForAWhileKeepsTheirThingsAndTheirPlace)
{
    GameParty::StartNewGame(0);
    for (const CharacterIndex one : {顾梦瑶, 牛半山})
        GameParty::RecruitCharacter(one);
    const Indexes lineUp{牛半山, Null, Null, zud, Null, 顾梦瑶};
    GameParty::partyData->embattleIndexList = lineUp;
    const auto places = []
    {
        const Indexes& all = GameParty::EmbattleIndexList();
        return Indexes(all.begin(), all.begin() + 6);
    };
    GameActor& actor = *ActorConfig::GetGameActor(顾梦瑶);
    const GameItemPtr armour = MakeItem(ItemIndex::勇者战甲), stone = MakeItem(ItemIndex::寒霜魂石_4_4);
    GameParty::GainItemList({armour, stone});
    ASSERT_TRUE(actor.EquipmentAdd(armour));
    actor.SoulStoneSlotList()[0].SetSoulStone(stone);
    const GameItemList worn = actor.equipmentSlots.GetEquipmmentList();
    const GameItemList bag = GameParty::ItemList();

    GameParty::StayBehind(顾梦瑶);
    EXPECT_EQ(Toast(), "顾梦瑶离队！");
    EXPECT_FALSE(GameParty::IsCharacterInTeam(顾梦瑶));
    EXPECT_EQ(GameParty::ItemList(), bag);
    // Somebody else is in her place, and there is room for all.
    GameParty::partyData->embattleIndexList = {牛半山, Null, Null, Null, Null, zud};
    GameParty::partyData->embattleJoiner = false; // who had a place comes back to it all the same
    GameParty::RecruitCharacter(顾梦瑶);
    GameParty::partyData->embattleJoiner = true;
    EXPECT_EQ(actor.equipmentSlots.GetEquipmmentList(), worn);
    EXPECT_EQ(actor.SoulStoneSlotList()[0].soulStone, stone);
    EXPECT_EQ(places(), (Indexes{牛半山, zud, Null, Null, Null, 顾梦瑶}));

    // A full line-up waits for the player.
    GameParty::StayBehind(顾梦瑶);
    GameParty::RecruitCharacter(洛羽);
    const Indexes full = places();
    GameParty::RecruitCharacter(顾梦瑶);
    EXPECT_EQ(places(), full);
    EXPECT_EQ(Toast(), "顾梦瑶加入队伍！\n阵中已满，布阵时可换上");
    GameParty::RecruitCharacter(杨成);
    EXPECT_EQ(Toast(), "杨成加入队伍！\n阵中已满，布阵时可换上");
    GameParty::ExpelCharacter(洛羽);
    EXPECT_EQ(places(), (Indexes{牛半山, zud, Null, Null, Null, 顾梦瑶})) << "her place is free again";
}

TEST_F(PartyTest, ASaveInWhichSomebodyLeftWithLoansGivesThemBack)
{
    GameParty::StartNewGame(0);
    const auto wear = [](CharacterIndex who, ItemIndex piece)
    {
        ActorConfig::GetGameActor(who)->equipmentSlots.addEquipment(MakeItem(piece));
    };
    const auto weapon = [](CharacterIndex who)
    {
        const GameItemPtr held =
            ActorConfig::GetGameActor(who)->equipmentSlots.GetEquipment(EquipmentType::武器);
        return held ? held->itemIndex : ItemIndex::Item_null;
    };
    const auto saveAndLoad = []
    {
        ASSERT_TRUE(SaveManager::SaveGame(0));
        GameParty::StartGame(SaveManager::GetSaveData(0));
    };
    for (const CharacterIndex who : {zud, 唐风, 唐果})
        wear(who, ItemIndex::勇者战甲);
    wear(唐风, ItemIndex::孤星枪);
    wear(杨成, ItemIndex::木弓); // as if the tables had given him another weapon since
    GameParty::GainItem(ItemIndex::铁枪, 1);
    for (const CharacterIndex who : {唐风, 杨成}) // 唐果 has never been along, so her armour is her own
        ActorConfig::GetGameActor(who)->level = 40;
    GameParty::partyData->loansAreBack = false;
    saveAndLoad();
    EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::勇者战甲), 1);
    EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::孤星枪), 1);
    EXPECT_EQ(weapon(唐风), ItemIndex::铁枪);
    EXPECT_EQ(weapon(杨成), ItemIndex::木弓);
    for (const CharacterIndex who : {zud, 唐果})
        EXPECT_EQ(ActorConfig::GetGameActor(who)->equipmentSlots.GetEquipmmentList().size(), 2u);

    wear(唐风, ItemIndex::孤星枪);
    saveAndLoad();
    EXPECT_EQ(weapon(唐风), ItemIndex::孤星枪) << "what nobody lent isn't asked back";
}

// In one edition 顾梦瑶's things went into the bag when she fell ill, in an earlier one she kept them.
TEST_F(PartyTest, ASaveInWhichSheLiesIllBringsHerBackDressed)
{
    for (const bool keptThem : {false, true})
    {
        GameParty::StartNewGame(0);
        GameParty::RecruitCharacter(顾梦瑶);
        ActorConfig::GetGameActor(顾梦瑶)->level = 8;
        for (const ItemIndex kind : {ItemIndex::镔铁法杖, ItemIndex::勇者战甲})
        {
            GameParty::GainItem(kind, 1);
            ASSERT_TRUE(ActorConfig::GetGameActor(顾梦瑶)->EquipmentAdd(GameParty::ItemList().back()));
        }
        GameParty::AcceptTask(MakeTask(GameTaskIndex::祛除蝎毒));
        keptThem ? GameParty::StayBehind(顾梦瑶) : GameParty::ExpelCharacter(顾梦瑶);
        GameParty::partyData->absentDic.clear();
        GameParty::partyData->loansAreBack = !keptThem;
        ASSERT_TRUE(SaveManager::SaveGame(0));
        GameParty::StartGame(SaveManager::GetSaveData(0));
        const EquipmentSlots& worn = ActorConfig::GetGameActor(顾梦瑶)->equipmentSlots;
        ASSERT_EQ(worn.GetEquipmmentList().size(), 2u);
        EXPECT_EQ(worn.GetEquipment(EquipmentType::武器)->itemIndex, ItemIndex::镔铁法杖);
        EXPECT_EQ(worn.GetEquipment(EquipmentType::上衣)->itemIndex, ItemIndex::勇者战甲);
    }
}

TEST_F(PartyTest, DaysBringBackStaminaAndWares)
{
    const auto shop = []() -> auto&
    {
        return GameParty::partyData->shopItemDicGrocery[CityIndex::永安城];
    };
    GameParty::TimeElapse(599);
    EXPECT_EQ(GameParty::GetStamina(), 0);
    GameParty::TimeElapse(1);
    EXPECT_EQ(GameParty::GetStamina(), 12);
    GameParty::TimeElapse(1200);
    EXPECT_EQ(GameParty::GetStamina(), 36);
    EXPECT_TRUE(shop().empty());
    EXPECT_EQ(GameParty::GetShopRefreshDays(), 7);
    GameParty::TimeElapse(7 * 600);
    EXPECT_FALSE(shop().empty());
    EXPECT_EQ(GameParty::GetStamina(), 100);
    GameParty::GainStamina(-120);
    EXPECT_EQ(GameParty::GetStamina(), -20);
}

TEST_F(PartyTest, TellsTimeAsPlayersReadIt)
{
    const struct
    {
        int time;
        const char *withHour, *without;
    } dates[] = {{0, "1年1月\n1日卯时", "1年1月1日"},
                 {599, "1年1月\n1日寅时", "1年1月1日"},
                 {18000, "1年2月\n1日卯时", "1年2月1日"},
                 {216000, "2年1月\n1日卯时", "2年1月1日"}};
    for (const auto& date : dates)
    {
        EXPECT_EQ(GameParty::GetCurrentTimeString(date.time, true), date.withHour);
        EXPECT_EQ(GameParty::GetCurrentTimeString(date.time, false), date.without);
    }
    std::string hours;
    for (int time = 0; time < GameParty::stepPerDay; time += GameParty::stepPerHour)
        hours += GameParty::GetCurrentTimeString(time, true).substr(std::string("1年1月\n1日").size());
    EXPECT_EQ(hours, "卯时辰时巳时午时未时申时酉时戌时亥时子时丑时寅时");
    const std::pair<int, const char*> durations[] = {
        {0, "0秒"}, {60, "1分0秒"}, {3599, "59分59秒"}, {3600, "1小时0分0秒"}};
    for (const auto& [seconds, text] : durations)
        EXPECT_EQ(GameParty::GetGameDurationString(seconds), text);
}

TEST_F(PartyTest, PursesHaveTheirLimits)
{
    int heard = -1;
    const auto listening = GameParty::goldChangeActions.Add([&](int gold) { heard = gold; });
    GameParty::GainGold(2'000'000'000);
    GameParty::GainGold(2'000'000'000);
    EXPECT_EQ(heard, 99'999'999);
    GameParty::GainGold(-2'000'000'000);
    EXPECT_EQ(heard, 0);
    EXPECT_EQ(std::exchange(errors.said, {}).size(), 1u) << "nobody is told that a price wasn't paid";
    GameParty::GainPrestige(100);
    GameParty::GainPrestige(-500);
    EXPECT_EQ(GameParty::Prestige(), -400);
    EXPECT_EQ(GameParty::TotalPrestige(), 100);
    const std::pair<int, int> prices[] = {{1, 500}, {6, 6000}, {7, 9000}, {15, 33000}, {16, 2'147'483'647}};
    for (const auto& [level, price] : prices)
    {
        GameParty::partyData->prestigeLevel = level;
        EXPECT_EQ(GameParty::GetPrestigeLevelUpValue(), price);
    }
}

TEST_F(PartyTest, TheBagPaysAndStacks)
{
    const GameItemPtr sword = MakeItem(ItemIndex::龙纹剑), herbs = MakeItem(ItemIndex::止血草, 3);
    GameParty::GainRewards({.gold = 10,
                            .exp = 0,
                            .prestige = 5,
                            .items = {sword, herbs, nullptr, MakeItem(ItemIndex::金钱, 300),
                                      MakeItem(ItemIndex::声望, 20), MakeItem(ItemIndex::星石, 2)}});
    EXPECT_EQ(GameParty::Gold(), 310);
    EXPECT_EQ(GameParty::Prestige(), 25);
    EXPECT_EQ(GameParty::StartPoint(), 2);
    EXPECT_EQ(GameParty::ItemList().size(), 2u);
    EXPECT_TRUE(GameParty::IsItemEnough({sword, MakeItem(ItemIndex::金钱, 310)}));
    EXPECT_FALSE(GameParty::IsItemEnough(MakeItem(ItemIndex::龙纹剑)));
    EXPECT_TRUE(GameParty::IsItemEnough(MakeItem(ItemIndex::龙纹剑), false));
    EXPECT_EQ(GameParty::GetItemListWithType(WeaponType::刀剑, 0, 0), GameItemList{sword});

    GameParty::SetQuickItem(ItemIndex::止血草, 3);
    GameParty::SetQuickItem(ItemIndex::止血草, 1);
    const GameItemList quick = GameParty::GetQuickItems();
    ASSERT_EQ(quick.size(), 4u);
    EXPECT_EQ(quick[1]->count, 3);
    EXPECT_EQ(quick[3]->itemIndex, ItemIndex::Item_null);
    GameParty::LoseItemList({MakeItem(ItemIndex::止血草, 5), MakeItem(ItemIndex::金钱, 310)});
    EXPECT_EQ(GameParty::ItemList(), GameItemList{sword});
    EXPECT_EQ(GameParty::Gold(), 0);
}

GameTaskPtr Task(GameTaskIndex index, int difficulty = 0)
{
    auto task = std::make_shared<GameTask>(index);
    task->taskItems.clear();
    task->difficulty = difficulty;
    task->canTrack = true;
    return task;
}

TEST_F(PartyTest, TasksComeAndGo)
{
    GameParty::GainItem(ItemIndex::止血草, 10);
    const GameTaskPtr side = Task(GameTaskIndex::李小虎的木剑);
    side->taskItems = {MakeItem(ItemIndex::止血草, 4)};
    EXPECT_TRUE(GameParty::AcceptTask(side));
    for (int i = 0; i < 15; i++)
        EXPECT_TRUE(GameParty::AcceptTask(Task(GameTaskIndex::永安城_材料1, i)));
    EXPECT_FALSE(GameParty::AcceptTask(Task(GameTaskIndex::永安城_材料1)));
    EXPECT_EQ(Toast(), "最多只能同时领取15个悬赏任务！");
    EXPECT_EQ(GameParty::GetTrackTasks().size(), 16u);

    bool completed = false;
    GameParty::CompleteTask(GameTaskIndex::李小虎的木剑, [&](bool done) { completed = done; });
    EXPECT_TRUE(completed);
    EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::止血草), 6);
    EXPECT_EQ(GameParty::GetSideTasks(true), GameTaskList{side});
    while (!GameParty::GetRewardTasks().empty())
        GameParty::CompleteTask(GameTaskIndex::永安城_材料1);
    EXPECT_TRUE(GameParty::GetTrackTasks().empty());
    const StatisticsData& counted = GameParty::StatisticsData();
    EXPECT_EQ(counted.taskTotalCount, 15);
    EXPECT_EQ(counted.taskCount1, 1);
    EXPECT_EQ(counted.taskCount3, 12);
    GameParty::CompleteTask(GameTaskIndex::永安城_材料1, [&](bool done) { completed = done; });
    EXPECT_FALSE(completed);
    EXPECT_EQ(Toast(), "任务不存在！");
}

TEST_F(PartyTest, ATaskNamedByItsPlaceTakesItsOwnItems)
{
    for (const ItemIndex wanted : {ItemIndex::止血草, ItemIndex::包子})
    {
        GameParty::GainItem(wanted, 5);
        GameParty::AcceptTask(Task(GameTaskIndex::永安城_材料1));
        GameParty::AcceptTasks().back()->taskItems = {MakeItem(wanted, 2)};
    }
    GameParty::CompleteTask(GameParty::AcceptTasks()[0]);
    EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::止血草), 3);
    EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::包子), 5);
}

TEST_F(PartyTest, SendingTheLineUpAwaySparesThoseWhoStepIn)
{
    GameParty::StartNewGame(0);
    GameParty::RecruitCharacter(凛月);
    GameParty::RecruitCharacter(杨成);
    GameParty::partyData->embattleIndexList = {杨成};
    GameParty::ExpelCharacter(GameParty::EmbattleIndexList());
    EXPECT_EQ(GameParty::GetEmbattleIndexList(), (Indexes{zud, 凛月}));
}

TEST_F(PartyTest, WhenSomebodyLeavesAnIdleCompanionIsRememberedIfThereIsRoom)
{
    GameParty::StartNewGame(0);
    for (const CharacterIndex one : {洛羽, 凛月, 牛半山})
        GameParty::RecruitCharacter(one);
    GameParty::ExpelCharacter(洛羽);
    EXPECT_EQ(Toast(), "洛羽离队！\n阵中还有空位，布阵时可补上");
    GameParty::ExpelCharacter(牛半山);
    EXPECT_EQ(Toast(), "牛半山离队！");
}

TEST_F(PartyTest, GoingBackForgetsTheTipsOfWhatCameLater)
{
    GameParty::StartNewGame(0);
    GameParty::AcceptTask(MakeTask(GameTaskIndex::前往烈阳古城));
    GameParty::TemporarySave();
    GameData::SetVariable(VariableIndex::烈阳古城, 1);
    GameParty::TemporaryLoad(false);
    const GameTaskPtr task = GameParty::GetAcceptTask(GameTaskIndex::前往烈阳古城);
    ASSERT_TRUE(task);
    EXPECT_EQ(task->title, "前往烈阳古城");
    EXPECT_EQ(task->tipText, "");
}

TEST_F(PartyTest, TracksTheSameTasksAfterLoadingThoughOneFindsNoPlace)
{
    const GameTaskPtr lost = Task(GameTaskIndex::永安城_普通敌人), found = Task(GameTaskIndex::永安城_材料1);
    lost->cityIndex = CityIndex::平安村; // which has no land around it for tasks
    GamePartyData& party = *GameParty::partyData;
    party.acceptTasks = {Task(GameTaskIndex::永安城_材料2), lost, found};
    party.trackTaskIndexs = {1, 2, 9};
    party.LoadSaveData();
    EXPECT_EQ(party.trackTasks, GameTaskList{found});
}

TEST_F(PartyTest, FortuneOnTheRoadRunsOut)
{
    stage::Random::Seed(3);
    int granted = 0;
    for (int i = 0; i < 2000; i++)
        GameParty::AddWorldMapBuff(0.1f, [&](const PartyBuff&) { granted++; });
    EXPECT_NEAR(granted, 200, 45);
    auto& buffs = GameParty::partyData->worldMapBuff.partyBuffs;
    buffs = {{PartyBuffIndex::经验增加2, 10, 150}, {PartyBuffIndex::经验增加1, 400, 400}};
    EXPECT_EQ(GameParty::GetWorldMapBuffValue(AttributeType::ExpAddition), 1.5f);
    EXPECT_EQ(buffs[1].description(), "在大地图中战斗时，杀敌经验增加50%。");
    GameParty::TimeElapse(20);
    ASSERT_EQ(buffs.size(), 1u);
    EXPECT_EQ(buffs[0].duration, 380);
}

} // namespace
