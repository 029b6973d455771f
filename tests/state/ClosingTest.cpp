#include "Input.h"
#include "Random.h"
#include "Stage.h"
#include "battle/BattleCrtl.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/ItemIndex.h"
#include "config/names/SceneIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/SecretPlaceLotType.h"
#include "config/names/StateIndex.h"
#include "config/names/UnknowLotType.h"
#include "config/names/VariableIndex.h"
#include "dungeon/Explorer.h"
#include "dungeon/SecretPlaceLot.h"
#include "dungeon/lots/UnknowLot.h"
#include "foundation/RandomSelectManager.h"
#include "foundation/telling/EventCallback.h"
#include "model/GameActor.h"
#include "npc/SmallTalk.h"
#include "npc/StoryPlayer.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "state/Playing.h"
#include "state/StoryGains.h"
#include "state/progress/StatisticsData.h"
#include "state/saves/SaveData.h"
#include "state/saves/SaveManager.h"
#include "story/Deeds.h"
#include "world/Walker.h"
#include "world/events/GameEventManager.h"

#include <random>
#include <set>
#include <sys/wait.h>
#include <unistd.h>

using namespace stage;

namespace
{

class Closing : public Playing
{
protected:
    void CloseAndComeBack()
    {
        Stage::whenClosed();
        EXPECT_TRUE(Stage::Quitting());
        GameParty::StartGame(SaveManager::GetAutoSaveData(SaveManager::GetAutoSaveDataPreivews().at(0)));
        Arrive();
    }
    // Through a real battle up to the panel that tells what it brought.
    void WinBattle()
    {
        ASSERT_TRUE(
            driver.WaitFor([] { return Scenes::Current() == static_cast<int>(SceneIndex::BattleScene); }));
        driver.Wait(1);
        BattleCrtl& battle = *Scenes::Root().FindBelow<BattleCrtl>();
        if (!battle.battleStart)
            battle.BattleStart();
        ASSERT_TRUE(driver.WaitFor([&] { return battle.TakesCommands(); }));
        for (const auto& enemy : battle.enemyList)
            enemy->SetHp(0);
        Input::FeedKey(13, true);
        battle.ChooseEnd();
        ASSERT_TRUE(driver.WaitFor([this] { return driver.Shows("战斗结算Canvas"); }));
        Input::FeedKey(13, false);
        driver.Frames(2);
        ASSERT_TRUE(driver.Shows("战斗结算Canvas")) << "the key was meant for the fight";
    }

    // The first thing on the shelf.
    void Buy()
    {
        for (const int key : {275, 13})
            driver.Press(key);
        driver.ClickText("购买");
        driver.Frames(2);
        if (driver.Shows("数量输入"))
            driver.Press(13);
        EXPECT_TRUE(driver.Click("成交"));
    }
    static std::map<ItemIndex, int> Belongings()
    {
        std::map<ItemIndex, int> counts{{ItemIndex::金钱, GameParty::Gold()}};
        for (const GameItemPtr& item : GameParty::ItemList())
            counts[item->itemIndex] += item->count;
        return counts;
    }

    static constexpr GridPos onTheRoad{-9, -33}; // north of a tile with a scene
    StoryPlayer player;
};

TEST_F(Closing, WhoClosesTheWindowLosesNothing)
{
    Begin();
    GameParty::GainGold(1);
    Files::Write("UserData/AutoSave", "in the way");
    Stage::whenClosed();
    EXPECT_FALSE(Stage::Quitting());
    EXPECT_EQ(driver.Text("说明"), "自动存档失败，确定要退出游戏？");
    errors.said.clear();
    Files::Delete("UserData/AutoSave");
    Stage::whenClosed();
    EXPECT_EQ(SaveManager::GetAutoSaveDataPreivews().size(), 1u) << "the question still stands";
    driver.ClickText("取消");

    CloseAndComeBack();
    EXPECT_EQ(GameParty::Gold(), 101);

    GameParty::GainGold(1);
    driver.Press('c');
    driver.ClickText("退出游戏");
    driver.ClickText("确定");
    EXPECT_EQ(SaveManager::GetAutoSaveDataPreivews().at(0).gold, 102);
}

TEST_F(Closing, WhoLeavesForAnotherRunOrTheTitleLosesNothing)
{
    Begin();
    ASSERT_TRUE(SaveManager::SaveGame(0));
    GameParty::GainGold(1);
    driver.Press('c');
    driver.ClickText("读取进度");
    driver.Wait(1);
    driver.ClickText("存档1");
    driver.Wait(0.2f);
    Arrive();
    EXPECT_EQ(GameParty::Gold(), 100);
    EXPECT_EQ(SaveManager::GetAutoSaveDataPreivews().at(0).gold, 101);

    GameParty::GainGold(2);
    driver.Press('c');
    driver.ClickText("返回标题");
    driver.ClickText("确定");
    Arrive();
    EXPECT_FALSE(GameParty::gameStart);
    EXPECT_EQ(SaveManager::GetAutoSaveDataPreivews().at(0).gold, 102);
}

Script FightForMoney()
{
    Story::Set(VariableIndex::教训王老二, 2);
    co_await Story::TryToWin(GameEventType::野猪);
    co_await Story::Receive(MakeItem(ItemIndex::星石, 3));
}

TEST_F(Closing, WhoClosesTheWindowInAStoryFindsItUntold)
{
    Begin();
    FightForMoney().Start();
    ASSERT_TRUE(
        driver.WaitFor([] { return Scenes::Current() == static_cast<int>(SceneIndex::BattleScene); }));
    driver.Wait(1);
    GameActor& hero = *GameParty::GameBattlers().front();
    hero.AddState(StateIndex::中毒, 3, nullptr);
    hero.ChangeHp(-1);
    driver.Wait(2);
    const int played = GameParty::partyData->gameDuration;
    CloseAndComeBack();
    EXPECT_GE(GameParty::partyData->gameDuration, played);
    EXPECT_EQ(Story::Get(VariableIndex::教训王老二), 0);
    EXPECT_TRUE(hero.stateList.empty());
    EXPECT_EQ(hero.GetHpRate(), 1);
}

Script LearnALesson()
{
    Story::Set(VariableIndex::教训王老二, 2);
    co_await Story::Narrate("记住了。");
}

TEST_F(Closing, AStoryIsUntoldUntilItsLastWordAndKeptFromThenOn)
{
    Begin();
    player.interjects = []
    {
        Stage::whenClosed();
        return false;
    };
    ASSERT_TRUE(player.Finish(driver, [] { LearnALesson().Start(); }));
    Stage::whenClosed();
    const auto previews = SaveManager::GetAutoSaveDataPreivews();
    ASSERT_EQ(previews.size(), 2u);
    for (const int place : {0, 1})
    {
        GameParty::StartGame(SaveManager::GetAutoSaveData(previews.at(static_cast<std::size_t>(place))));
        Arrive();
        EXPECT_EQ(Story::Get(VariableIndex::教训王老二), place == 0 ? 2 : 0);
    }
}

// Another game that runs may have taken the autosave's name by then.
TEST_F(Closing, AfterAFailureWritesOverNoOtherGamesAutosave)
{
    Begin();
    LearnALesson().Start();
    Files::Write("UserData/AutoSave", "in the way");
    EXPECT_FALSE(SaveManager::SaveForClosing());
    Files::Delete("UserData/AutoSave");
    errors.said.clear();

    const pid_t other = fork();
    ASSERT_GE(other, 0);
    if (other == 0)
        _exit(!SaveManager::SaveForClosing());
    int failed = 0;
    waitpid(other, &failed, 0);
    EXPECT_EQ(failed, 0);
    EXPECT_TRUE(SaveManager::SaveForClosing());
    EXPECT_EQ(Files::List("UserData/AutoSave", "", ".sav").size(), 2u);
}

TEST_F(Closing, InAStoryThatAStepBeganLeadsBackBeforeTheStep)
{
    Begin();
    const GridPos pass = onTheRoad + GridPos{0, -1};
    Story::Set(VariableIndex::灵汐派下山, 2);
    GameParty::CityIndex() = CityIndex::Null;
    GameParty::Pos() = onTheRoad;
    GameParty::GotoCurrentScence();
    Arrive();
    Walker walker{driver, player};
    for (int closings = 0; closings < 2; ++closings)
    {
        walker.StepTo(pass);
        EXPECT_TRUE(Script::Running());
        CloseAndComeBack();
        EXPECT_EQ(GameParty::Pos(), onTheRoad);
    }
}

TEST_F(Closing, OnALotLeadsBackBeforeTheStep)
{
    using enum SecretPlaceLotType;
    Begin();
    Story::Set(VariableIndex::副本提示, 1);
    GameParty::CityIndex() = CityIndex::Null;
    Explorer explorer{driver, player};
    ASSERT_TRUE(explorer.Enter(SecretPlaceIndex::魔界裂缝1_1));
    for (const SecretPlaceLotType kind : {终点, 恢复})
    {
        const GridPos before = Explorer::Pos(), beside = Explorer::Lot(before).GetAdjcentLots().back().pos;
        Explorer::Lot(beside).Data() = {.type = kind, .exploreState = 1};
        const int stamina = GameParty::GetStamina();
        explorer.Click(beside);
        ASSERT_TRUE(driver.WaitFor([&] { return Script::Running(); }));
        driver.Wait(1);
        CloseAndComeBack();
        ASSERT_TRUE(GameParty::InSecretPlace());
        EXPECT_EQ(Explorer::Pos(), before);
        EXPECT_TRUE(Explorer::Lot(beside).HasOffer());
        EXPECT_EQ(GameParty::GetStamina(), stamina);
    }
}

TEST_F(Closing, WhatAPanelShowsIsTheirs)
{
    using enum SecretPlaceLotType;
    Begin();
    Story::Set(VariableIndex::副本提示, 1);
    Story::Set(VariableIndex::灵汐派下山, 2);
    GameParty::CityIndex() = CityIndex::Null;
    GameParty::Pos() = onTheRoad;
    const GridPos chest = onTheRoad + GridPos{0, 1};
    GameEventManager::CreateGameEvent(chest, GameEventType::宝箱_1_1, 0);
    GameParty::GotoCurrentScence();
    Arrive();
    Walker(driver, player).StepTo(chest);
    ASSERT_TRUE(driver.WaitFor([this] { return driver.Shows("EventDisplayView"); }));
    CloseAndComeBack();
    EXPECT_GT(Belongings().size(), 1u);
    EXPECT_TRUE(GameEventManager::GetGameEventList(chest).empty());

    Explorer explorer{driver, player};
    ASSERT_TRUE(explorer.Enter(SecretPlaceIndex::魔界裂缝1_1));
    for (const SecretPlaceLotType kind : {随机奖励, 黑市商人, 终点})
    {
        const GridPos beside = Explorer::Lot(Explorer::Pos()).GetAdjcentLots().back().pos;
        Explorer::Lot(beside).Data() = {.type = kind, .exploreState = 1};
        GameParty::GainGold(10000);
        const auto before = Belongings();
        explorer.Click(beside);
        driver.Wait(1);
        if (kind == 黑市商人)
            Buy();
        else if (kind == 终点)
            driver.Click("牌背");
        CloseAndComeBack();
        EXPECT_NE(Belongings(), before) << NameOf(kind);
        EXPECT_EQ(GameParty::InSecretPlace(), kind != 终点);
    }
}

class ClosingOnChance : public Closing
{
protected:
    void SetUp() override
    {
        Begin();
        Story::Set(VariableIndex::副本提示, 1);
        ASSERT_TRUE(explorer.Enter(forest));
        beside = Explorer::Lot(Explorer::Pos()).GetAdjcentLots().back().pos;
        Explorer::Lot(beside).Data() = {.type = SecretPlaceLotType::随机事件, .exploreState = 1};
    }
    // Steps onto the lot, on which chance brings this event.
    void StepOntoTheLot(UnknowLotType event)
    {
        const auto events = UnknowLotEvents(SecretPlace(forest));
        int seed = 0;
        do
            Random::Seed(++seed);
        while (events.at(RandomSelectManager::GetRandomIndex(events).value()).type != event);
        Random::Seed(seed);
        Explorer::Lot(beside).MoveToLot();
    }

    static constexpr auto forest = SecretPlaceIndex::关外_树林1;
    Explorer explorer{driver, player};
    GridPos beside;
};

TEST_F(ClosingOnChance, LeadsBackToTheSameGame)
{
    StepOntoTheLot(UnknowLotType::射箭小游戏);
    for (int closings = 0; closings < 2; ++closings)
    {
        ASSERT_TRUE(driver.WaitFor([this] { return driver.Shows("交互选择视图"); }));
        ASSERT_TRUE(driver.ClickText("开始小游戏"));
        driver.Wait(1);
        CloseAndComeBack();
        explorer.Click(beside);
    }
}

TEST_F(ClosingOnChance, LeadsBackToTheSameVillagerAndTheVictory)
{
    const int gold = GameParty::Gold();
    const auto steps = GameParty::StatisticsData().staminaCost;
    int won = 0;
    player.answers = {"前去帮忙"};
    player.decidesFights = false;
    player.interjects = [&]
    {
        if (Scenes::Current() != static_cast<int>(SceneIndex::BattleScene))
            return false;
        WinBattle();
        won = GameParty::Gold();
        CloseAndComeBack();
        return true;
    };
    ASSERT_TRUE(player.Finish(driver, [this] { StepOntoTheLot(UnknowLotType::被袭击的村民); }));
    ASSERT_GT(won, gold);
    EXPECT_EQ(GameParty::Gold(), gold);

    const auto before = SaveManager::GetAutoSaveDataPreivews().at(0);
    player.interjects = nullptr;
    ASSERT_TRUE(explorer.Step(beside));
    EXPECT_EQ(GameParty::Gold(), won);
    EXPECT_EQ(GameParty::StatisticsData().staminaCost, steps + 1);

    // If the player leaves instead, the gain of this lot is paid on the way out, and only once. What was won
    // elsewhere is kept until that story is told again.
    GameParty::StartGame(SaveManager::GetAutoSaveData(before));
    Arrive();
    GameParty::partyData->storyGains.push_back(
        {.story = "别处 1,1", .byChance = true, .rewards = {.gold = 5}});
    for (int times = 0; times < 2; ++times)
    {
        GameParty::LeaveSecretPlace(forest);
        Arrive();
        EXPECT_EQ(GameParty::Gold(), won);
    }
}

Script FightAndTell()
{
    co_await Story::TryToWin(GameEventType::野猪, Story::BattleMap::Underfoot());
    for (const char* line : {"赢了。", "走吧。"})
        co_await Story::Narrate(line);
}

// In and out of a dungeon, with fights in there, on the road and on coming out, and at any moment the window
// may close.
TEST_F(Closing, AtAnyMomentEveryVictoryIsPaidOnce)
{
    constexpr auto forest = SecretPlaceIndex::关外_树林1;
    Begin();
    Story::Set(VariableIndex::灵汐派下山, 2);
    Story::Set(VariableIndex::副本提示, 1);
    GameParty::CityIndex() = CityIndex::Null;
    GameParty::Pos() = onTheRoad;
    GameParty::GotoCurrentScence();
    Arrive();

    std::mt19937 chance(5);
    int earned = GameParty::Gold();
    std::string deeds;
    player.decidesFights = false;
    player.interjects = [&]
    {
        const bool inBattle = Scenes::Current() == static_cast<int>(SceneIndex::BattleScene);
        if (inBattle && chance() % 4 != 0)
        {
            const int before = GameParty::Gold();
            WinBattle();
            earned += GameParty::Gold() - before;
            deeds += " wins";
        }
        if (chance() % 4 != 0)
            return false;
        CloseAndComeBack();
        deeds += " closes";
        return true;
    };
    const auto fight = [&]
    {
        const StoryGains::Subject story(GridPos{0, static_cast<int>(chance() % 2)});
        FightAndTell().Start();
    };
    for (int deed = 0; deed < 30 && !HasFailure(); ++deed)
    {
        if (chance() % 2 == 0)
        {
            deeds += " fights";
            ASSERT_TRUE(player.Finish(driver, fight)) << deeds;
        }
        else if (GameParty::InSecretPlace())
        {
            deeds += " leaves";
            GameParty::LeaveSecretPlace(forest);
            if (chance() % 2 == 0)
                EventCallback::worldSenceCallback = fight;
            ASSERT_TRUE(player.Finish(driver)) << deeds;
        }
        else
        {
            deeds += " enters";
            ASSERT_TRUE(Explorer(driver, player).Enter(forest)) << deeds;
        }
        int waiting = 0;
        for (const StoryGain& gain : GameParty::partyData->storyGains)
            waiting += gain.rewards.gold;
        ASSERT_EQ(GameParty::Gold() + waiting, earned) << deeds;
    }
}

TEST_F(ClosingOnChance, OnTheChoiceOfAffixesLeadsBackToIt)
{
    Explorer::Lot(beside).Data().type = SecretPlaceLotType::装备重铸;
    Story::Set(VariableIndex::重铸提示, 1);
    GameParty::GainItem(ItemIndex::灵力粉尘, 500);
    const auto piece = []
    {
        return GameParty::GameBattlers().front()->equipmentSlots.GetEquipmmentList().front();
    };
    const auto before = piece()->randomDatas;
    std::vector<RandomAttrData> drawn;
    for (const bool keeps : {true, true, false})
    {
        explorer.Click(beside);
        driver.Wait(1);
        ASSERT_TRUE(driver.ClickText("重铸装备"));
        driver.Frames(2);
        ASSERT_TRUE(driver.Click("目标/工位"));
        driver.Frames(2);
        for (const int key : {275, 13})
            driver.Press(key);
        ASSERT_TRUE(driver.ClickText("确定"));
        const auto belongings = Belongings();
        if (keeps)
            driver.Click("保留");
        driver.Click("开工");
        ASSERT_NE(piece()->randomDatas, before);
        if (!std::exchange(drawn, piece()->randomDatas).empty())
            EXPECT_EQ(drawn, piece()->randomDatas);
        CloseAndComeBack();
        EXPECT_EQ(piece()->randomDatas, keeps ? before : drawn);
        EXPECT_EQ(Belongings() == belongings, keeps);
    }
}

TEST_F(ClosingOnChance, LeadsBackToTheSameOffer)
{
    Explorer::Lot(beside).Data().type = SecretPlaceLotType::增益;
    std::set<std::string> offers;
    for (int closings = 0; closings < 3; ++closings)
    {
        explorer.Click(beside);
        driver.Wait(1);
        offers.insert(driver.Text("名称") + driver.Text("功效"));
        CloseAndComeBack();
    }
    EXPECT_EQ(offers.size(), 1u);
}

TEST_F(Closing, WhenAPresentIsHeldOutLeadsBackToIt)
{
    Begin();
    Story::Set(VariableIndex::鼠妖支线, 1);
    SetOwnStory(CharacterIndex::王天霸, 1);
    GameParty::GainItem(ItemIndex::鼠胆, 10);
    GameParty::CityIndex() = CityIndex::泾阳城;
    GameParty::GotoCurrentScence();
    Arrive();
    const auto talk = [this]
    {
        ASSERT_TRUE(driver.ClickText("王天霸"));
    };
    player.answers = {"对话", "交出鼠胆"};
    player.interjects = [this]
    {
        const bool holdsItOut = driver.Text("正文").find("把它送给你") != std::string::npos;
        if (holdsItOut)
            CloseAndComeBack();
        return holdsItOut;
    };
    ASSERT_TRUE(player.Finish(driver, talk));

    player.interjects = nullptr;
    const auto before = SaveManager::GetAutoSaveDataPreivews().at(0);
    std::set<std::map<ItemIndex, int>> ends;
    for (const std::uint64_t seed : {1, 2, 3})
    {
        GameParty::StartGame(SaveManager::GetAutoSaveData(before));
        Arrive();
        Random::Seed(seed);
        ASSERT_TRUE(player.Finish(driver, talk));
        ends.insert(Belongings());
    }
    EXPECT_EQ(ends.size(), 1u);
}

Script TurnTheCardsAndTell()
{
    co_await SecretPlace::ShowRewardList(SecretPlaceIndex::魔界裂缝1_1);
    co_await Story::BackInPlace();
    co_await Story::Narrate("出来了。");
}

TEST_F(Closing, AfterTheCardsLeadsBackToTheSameOnes)
{
    Begin();
    Story::Set(VariableIndex::副本提示, 1);
    GameParty::CityIndex() = CityIndex::Null;
    ASSERT_TRUE(Explorer(driver, player).Enter(SecretPlaceIndex::魔界裂缝1_1));
    std::map<ItemIndex, int> turned;
    player.interjects = [&]
    {
        if (GameParty::InSecretPlace())
            return false;
        turned = Belongings();
        CloseAndComeBack();
        return true;
    };
    ASSERT_TRUE(player.Finish(driver, [] { TurnTheCardsAndTell().Start(); }));
    ASSERT_TRUE(GameParty::InSecretPlace());
    EXPECT_NE(Belongings(), turned);

    player.interjects = nullptr;
    const auto before = SaveManager::GetAutoSaveDataPreivews().at(0);
    for (const int due : {1, 3})
    {
        GameParty::StartGame(SaveManager::GetAutoSaveData(before));
        Arrive();
        Explorer::Lot(Explorer::Pos()).place.Info().rewardsProcess = 100 * due;
        ASSERT_TRUE(player.Finish(driver, [] { TurnTheCardsAndTell().Start(); }));
        EXPECT_EQ(Belongings() == turned, due == 1);
        for (const auto& [item, count] : turned)
            EXPECT_GE(Belongings()[item], count) << NameOf(item);
        EXPECT_EQ(GameParty::StatisticsData().SPCompleteCount, 1);
    }
}

TEST_F(Closing, OnAVictoryOverFoesAtLargeKeepsIt)
{
    Begin();
    Story::Set(VariableIndex::灵汐派下山, 2);
    Story::Set(VariableIndex::进入永安城, 1);
    GameParty::CityIndex() = CityIndex::Null;
    GameParty::Pos() = onTheRoad;
    const GridPos lair = onTheRoad + GridPos{0, 1};
    GameEventManager::CreateGameEvent(lair, GameEventType::野猪, 0);
    GameParty::GotoCurrentScence();
    Arrive();
    const int gold = GameParty::Gold();
    Walker(driver, player).StepTo(lair);
    WinBattle();
    const int after = GameParty::Gold();
    ASSERT_GT(after, gold);
    CloseAndComeBack();
    driver.Wait(2);
    EXPECT_EQ(GameParty::Gold(), after);
    EXPECT_TRUE(GameEventManager::GetGameEventList(lair).empty());
}

TEST_F(Closing, ALostFightOnTheRoadOrInADungeonTellsWhatWouldHelp)
{
    Begin();
    Story::Set(VariableIndex::灵汐派下山, 2);
    Story::Set(VariableIndex::进入永安城, 1);
    Story::Set(VariableIndex::副本提示, 1);
    GameParty::CityIndex() = CityIndex::Null;
    GameParty::Pos() = onTheRoad;
    const auto flee = [this]
    {
        ASSERT_TRUE(
            driver.WaitFor([] { return Scenes::Current() == static_cast<int>(SceneIndex::BattleScene); }));
        driver.Wait(1);
        Scenes::Root().FindBelow<BattleCrtl>()->Escape();
        Arrive();
        driver.Wait(0.5f);
        EXPECT_NE(driver.Text("ToastCanvas").find("生命"), std::string::npos) << driver.Text("ToastCanvas");
    };
    const GridPos lair = onTheRoad + GridPos{0, 1};
    GameEventManager::CreateGameEvent(lair, GameEventType::野猪, 0);
    GameParty::GotoCurrentScence();
    Arrive();
    Walker(driver, player).StepTo(lair);
    flee();

    Explorer explorer{driver, player};
    ASSERT_TRUE(explorer.Enter(SecretPlaceIndex::魔界裂缝1_1));
    const GridPos beside = Explorer::Lot(Explorer::Pos()).GetAdjcentLots().back().pos;
    Explorer::Lot(beside).Data() = {.type = SecretPlaceLotType::敌人, .exploreState = 1};
    explorer.Click(beside);
    flee();
}

Script MeetBoars()
{
    co_await Story::TryToWin(GameEventType::野猪, Story::BattleMap::Underfoot());
}

TEST_F(Closing, OnAVictoryInAStoryKeepsIt)
{
    Begin();
    const int gold = GameParty::Gold(), stars = GameParty::StartPoint();
    const int victories = GameParty::StatisticsData().victoryCount;
    FightForMoney().Start();
    WinBattle();
    const int won = GameParty::Gold() - gold;
    ASSERT_GT(won, 0);
    CloseAndComeBack();
    EXPECT_EQ(GameParty::Gold(), gold) << "it is paid when the story comes to it again";
    EXPECT_EQ(GameParty::StatisticsData().victoryCount, victories + 1);

    ASSERT_TRUE(player.Finish(driver, [] { MeetBoars().Start(); }));
    EXPECT_EQ(player.fights.size(), 1u) << "the victory was won over others";

    player.decidesFights = false;
    ASSERT_TRUE(player.Finish(driver, [] { FightForMoney().Start(); }));
    EXPECT_EQ(GameParty::Gold(), gold + won);
    EXPECT_EQ(GameParty::StartPoint(), stars + 3);
    EXPECT_EQ(GameParty::StatisticsData().victoryCount, victories + 1);

    FightForMoney().Start();
    WinBattle();
    ASSERT_TRUE(player.Finish(driver));
    LearnALesson().Start();
    CloseAndComeBack();
    EXPECT_TRUE(GameParty::partyData->storyGains.empty()) << "a story has what another one won";
}

Script FightOn(const char* ground)
{
    co_await Story::TryToWin(GameEventType::野猪, ground);
}

// Of the hero's skills.
GameSkillPtr FirstToLearn()
{
    GameSkillPtr first;
    GameParty::GameBattlers().front()->EachSkill(
        [&](const GameSkillPtr& skill)
        {
            if (!first && !skill->IsMaxLevel())
                first = skill;
        });
    return first;
}

TEST_F(Closing, AVictoryIsThatOfItsStoryItsGroundAndItsFighters)
{
    Begin();
    const auto tell = [](const char* whose, const char* ground)
    {
        const StoryGains::Subject story{std::string(whose)};
        FightOn(ground).Start();
    };
    tell("甲", "金陵城-单挑");
    FirstToLearn()->GainSkillExp(1, false);
    WinBattle();
    CloseAndComeBack();
    EXPECT_EQ(FirstToLearn()->exp, 1);
    EXPECT_EQ(GameParty::partyData->enemyAtlasDic.size(), 1u);
    ASSERT_EQ(GameParty::partyData->storyGains.size(), 1u);
    auto& favor = GameParty::partyData->storyGains.front().favor;
    ASSERT_TRUE(favor.contains(CharacterIndex::zud));
    favor[CharacterIndex::zud] = -5;
    GameParty::RecruitCharacter(CharacterIndex::凛月, false);
    const GameActor& late = *GameParty::GameBattlers().at(1);
    const int exp = late.exp, liked = Story::FavorOf(CharacterIndex::zud);

    struct Telling
    {
        const char *whose, *ground;
        std::size_t fights; // so far
    };
    for (const Telling& telling :
         {Telling{"乙", "金陵城-单挑", 1}, {"甲", "金陵城-群殴", 2}, {"甲", "金陵城-单挑", 2}})
    {
        ASSERT_TRUE(player.Finish(driver, [&] { tell(telling.whose, telling.ground); }));
        EXPECT_EQ(player.fights.size(), telling.fights) << telling.whose << telling.ground;
    }
    EXPECT_EQ(Story::FavorOf(CharacterIndex::zud), liked - 5);
    EXPECT_EQ(late.exp, exp) << "who didn't fight learned from it";
}

Script TakeTwoSwords()
{
    for (const char* line : {"一把。", "两把。"})
    {
        co_await Story::Receive(MakeItem(ItemIndex::精铁剑));
        co_await Story::Narrate(line);
    }
}

TEST_F(Closing, HoweverOftenLeadsBackToTheSameGifts)
{
    Begin();
    std::vector<std::vector<RandomAttrData>> seen;
    for (const char* last : {"一把。", "两把。", "两把。"})
    {
        player.interjects = [&]
        {
            if (driver.Text("正文") != last)
                return false;
            seen.emplace_back();
            for (const GameItemPtr& item : GameParty::ItemList())
                std::ranges::copy(item->randomDatas, std::back_inserter(seen.back()));
            CloseAndComeBack();
            return true;
        };
        ASSERT_TRUE(player.Finish(driver, [] { TakeTwoSwords().Start(); }));
    }
    EXPECT_EQ(seen.at(1), seen.at(2));
    EXPECT_EQ(seen.at(0).front(), seen.at(1).front());
}

} // namespace
