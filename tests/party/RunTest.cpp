#include "Button.h"
#include "Input.h"
#include "Party.h"
#include "config/names/CharacterIndex.h"
#include "config/names/EnemyIndex.h"
#include "config/names/SceneIndex.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/CharacterConfig.h"
#include "foundation/views/ScrollViewNavigation.h"
#include "model/GameEnemy.h"
#include "npc/StoryPlayer.h"
#include "state/DebugTools.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "state/progress/Inheritance.h"
#include "state/progress/StatisticsData.h"
#include "state/progress/StatisticsManager.h"
#include "state/progress/Trials.h"
#include "state/saves/SaveData.h"
#include "state/saves/SaveManager.h"
#include "story/SpecialEvent.h"
#include "ui/items/ItemInfoView.h"
#include "ui/run/TrialRewardCanvas.h"

using namespace stage;
using enum CharacterIndex;

namespace
{

class RunTest : public Party
{
protected:
    void ToInheritance(const char* card)
    {
        driver.Click("开始");
        driver.ClickText(card);
        ASSERT_TRUE(driver.WaitFor([this] { return driver.Reachable("继承Canvas/完成"); }));
    }
    // The button of one of the trial's three cards.
    void Mark(std::size_t card)
    {
        driver.Frames(1);
        driver.Click(Canvas::ToWindow(Middle(BindObject(*driver.Find("所得")->Children()[card], "继承"))));
    }
};

TEST_F(RunTest, TheScoreFollowsFromWhatTheRunCounted)
{
    for (const auto& [index, person] : CharacterConfig::GetInstance().characterDic)
        person->favorability = person->favorabilityMax = 0;
    GamePartyData& run = *GameParty::partyData;
    for (const auto& [level, total] : {std::pair{0, 20020}, {1, 18590}, {2, 22880}, {3, 28600}, {12, 54340}})
    {
        run.level = level;
        EXPECT_EQ(StatisticsManager::GetSettlementData().totalScore, total) << level;
    }

    run.statisticsData = {.battleCount = 2000,
                          .victoryCount = 1000,
                          .staminaCost = 4000,
                          .totalKill = 5000,
                          .eliteKilll = 1000,
                          .bossKill = 500,
                          .mutantKilll = 1000,
                          .SPCompleteCount = 500,
                          .SPRewardCount = 250,
                          .taskTotalCount = 200,
                          .taskCount1 = 100,
                          .taskCount2 = 60,
                          .taskCount3 = 20,
                          .fixEventCount = 199,
                          .randomEventCount = 2000,
                          .refreshEventCount = 400};
    run.totalPrestige = 50000;
    run.gameDuration = 144000;
    run.time = 361 * GameParty::stepPerDay - 1;
    CharacterConfig::GetGameCharacter(凛月)->favorability = 999;
    CharacterConfig::GetGameCharacter(洛羽)->favorabilityMax = 600; // a companion counts as she feels now
    CharacterConfig::GetGameCharacter(炎舞)->favorabilityMax = 999;
    const SettlementData scored = StatisticsManager::GetSettlementData();
    EXPECT_EQ(scored.battleScore, 750 + 500 + 100 + 75);
    EXPECT_EQ(scored.taskScore, 300 + 500 + 600);
    EXPECT_EQ(scored.relationshipScore, 48 + 12);
    EXPECT_EQ(scored.efficiencyScore, 300 + 600 + 300 + 300);
    EXPECT_EQ(scored.exploreScore, 150 + 995 + 1000);
}

TEST_F(RunTest, ALostBattleCountsOnlyTheFallen)
{
    GameActor hero(zud);
    GameEnemy fallen(EnemyIndex::强盗头目), standing(EnemyIndex::野猪);
    standing.RecoverAll();
    fallen.SetHp(0);
    hero.SetHp(0);
    hero.combatStatistics = {.damage = 70, .hurt = 200, .killList = {nullptr}};
    StatisticsData run;
    run.CombineData({&hero}, {&fallen, &standing}, false);
    const ActorStatisticsData& own = run.GetActorData(zud);
    EXPECT_EQ((std::array{run.battleCount, run.victoryCount, run.totalKill, run.bossKill}),
              (std::array<std::int64_t, 4>{1, 0, 1, 1}));
    EXPECT_EQ((std::array{own.damage, own.hurt, own.kill, own.dead}),
              (std::array<std::int64_t, 4>{70, 200, 1, 1}));
}

TEST_F(RunTest, TrialsGiveBetterPiecesTheHarderTheRun)
{
    using Weights = std::vector<int>;
    EXPECT_EQ(Trials::Weights(0, 0), (Weights{80, 5, 0}));
    EXPECT_EQ(Trials::Weights(4, 5), (Weights{80, 15, 8}));
    EXPECT_EQ(Trials::Weights(7, 7), (Weights{80, 17, 8}));
    EXPECT_EQ(Trials::Weights(2, 12), (Weights{80, 44, 22}));
    constexpr EquipmentType slots[] = {EquipmentType::副手, EquipmentType::下装, EquipmentType::鞋子};
    for (int trial = 0; trial < 9; trial++)
        for (const GameItemPtr& piece : Trials::Draw(trial, 12))
            EXPECT_TRUE(piece->IsMyth() && piece->itemData->equipmentType == slots[trial / 3])
                << piece->Name();
    EXPECT_TRUE(Trials::Draw(9, 0).empty());
}

TEST_F(RunTest, ATrialOfAnUnsettledRunGivesButKeepsNothing)
{
    BeginWith({});
    const std::size_t before = GameParty::ItemList().size();
    bool closed = false;
    TrialRewardCanvas::ShowTrialRewards(0, [&] { closed = true; });
    EXPECT_EQ(Toast(), "当前存档数据无效！");
    EXPECT_EQ(GameParty::ItemList().size(), before + 3);
    Press({keyRight, keyReturn});
    EXPECT_TRUE(Says("所得", "取消继承"));
    driver.Click("确定");
    EXPECT_TRUE(closed);
    EXPECT_FALSE(GlobalDataManager::DidPassGame());
}

TEST_F(RunTest, ANewPlayerIsToldThatThereIsNothingToChoose)
{
    ToInheritance("普通");
    EXPECT_TRUE(driver.Shows("初入江湖"));
    EXPECT_FALSE(driver.Shows("故人"));
    KeepPicture("inheritance-first");
    driver.Click("先看看");
    driver.ClickText("凛月");
    EXPECT_EQ(Toast(), "当前可用继承点数不足！");
}

TEST_F(RunTest, EscapeInTheFrameOfSettingOutLocksNobodyIn)
{
    ToInheritance("普通");
    Input::FeedKey(keyReturn, true);
    driver.Press(keyEscape);
    Input::FeedKey(keyReturn, false);
    EXPECT_TRUE(driver.WaitFor([] { return Scenes::Current() == static_cast<int>(SceneIndex::CityScene); }));
}

TEST_F(RunTest, TheKeysShowWhatAnOfferHolds)
{
    GameParty::partyData->uuid = "run";
    GlobalDataManager::SettleSaveData({.userId = GameParty::CurrentUserId(), .totalScore = 3500});
    ToInheritance("普通");
    EXPECT_FALSE(driver.Shows("初入江湖"));
    Press({keyReturn}); // one too many doesn't set out
    const auto lookAt = [this](Object& control)
    {
        Control::PutKeysOn(control.Find<Button>());
        driver.Frames(2);
    };

    Object& pack = *driver.Find("礼包/Viewport/Content")->Children().front();
    lookAt(pack);
    KeepPicture("inheritance-keys-pack");
    for (const char* name : {"强化石Ⅰ", "强化石Ⅱ"})
    {
        EXPECT_TRUE(ItemInfoView::IsShowingFor(pack));
        EXPECT_TRUE(Says("ItemInfoCanvas", name));
        Press({keyTab});
    }
    EXPECT_FALSE(ItemInfoView::IsShowingFor(pack));
    Object& single = *driver.Find("单件/Viewport/Content")->Children()[4];
    lookAt(BindObject(single, "加"));
    EXPECT_TRUE(ItemInfoView::IsShowingFor(single));
    KeepPicture("inheritance-keys-single");
    lookAt(*Bearing("故人", "唐果"));
    EXPECT_EQ(driver.Text("羁绊信息Canvas"), "唐家堡");
    KeepPicture("inheritance-keys-bond");
    Press({keyTab, keyReturn});
    EXPECT_EQ(driver.Text("羁绊信息Canvas"), "血战");
    EXPECT_EQ(driver.Text("可用"), "可用点数：3100");
    driver.Hold(keyDown, 2);
    Press({keyReturn});
    driver.Wait(0.5f);
    EXPECT_TRUE(driver.Shows("故人")) << "a held arrow ended on the button that sets out";
}

TEST_F(RunTest, PointsAreSpentAndPaidBackButNeverOverdrawn)
{
    GameParty::partyData->uuid = "run";
    GlobalDataManager::SettleSaveData({.userId = GameParty::CurrentUserId(), .totalScore = 3500});
    ToInheritance("普通");
    Object& stones = *driver.Find("单件/Viewport/Content")->Children().front();
    stones.name = "星石";
    Type("星石/份数", "4294968");
    EXPECT_EQ(Toast(), "当前可用继承点数不足！");
    for (const int endsTheTyping : {13, 27})
    {
        Type("星石/份数", "3");
        driver.Press(endsTheTyping);
        driver.Wait(0.5f);
        ASSERT_TRUE(driver.Shows("继承Canvas")) << "neither sets out nor goes back";
    }
    driver.Click("星石/加");
    EXPECT_EQ(Toast(), "继承点数不足！");
    driver.ClickText("唐彬");
    EXPECT_EQ(driver.Text("可用"), "可用点数：500");
    driver.Click("星石/减");
    driver.ClickText("唐彬");
    EXPECT_EQ(driver.Text("可用"), "可用点数：900");

    driver.Click("返回");
    driver.ClickText("困难");
    driver.Wait(0.5f);
    EXPECT_EQ(driver.Text("可用"), "可用点数：3500");
    SetOut();
    EXPECT_EQ(GameParty::StartPoint(), 0);
    EXPECT_FALSE(GameParty::IsCharacterInTeam(唐彬));
}

// From the title to the end of one run, and into the next.
TEST_F(RunTest, AFinishedRunLeavesPeopleAndPiecesToTheNextInHell)
{
    BeginWith({凛月, 牛半山});
    driver.Click("调试");
    driver.ClickText("变量");
    driver.Frames(2);
    driver.Find("变量")->Get<ScrollViewNavigation>().Nevigate(driver.Find("最终决战")->Get<Box>());
    Type("最终决战/值", "8");
    driver.Click("关闭");
    GameParty::StatisticsData().statisticsDataDic[zud] = {1'234'567, 88'000, 0, 412, 3, 290, 281};
    SaveManager::SaveGame(0);
    GameParty::StartGame(SaveManager::GetSaveData(0));
    ASSERT_TRUE(driver.WaitFor([this] { return driver.Reachable("下一页"); }));
    driver.Wait(3);
    EXPECT_TRUE(Says("群侠", "伤害：123.45万"));
    EXPECT_FALSE(driver.Shows("上一页"));
    KeepPicture("settlement-1");
    driver.Click("下一页");
    driver.Wait(1);
    EXPECT_TRUE(Says("行迹", "队伍人数：3"));
    KeepPicture("settlement-2");
    Press({keyReturn});
    driver.Wait(1.5f);
    const int score = GlobalDataManager::GetGameScore();
    EXPECT_EQ(driver.Text("最终得分"), "最终得分：" + std::to_string(score));
    EXPECT_EQ(driver.Text("难度加成"), "难度加成：1.4倍");
    KeepPicture("settlement-3");
    driver.Click("收卷");
    StoryPlayer player;
    ASSERT_TRUE(player.Finish(driver));
    EXPECT_TRUE(player.lines.back().starts_with("恭喜你游戏已通关"));

    TrialRewardCanvas::ShowTrialRewards(5, {});
    Mark(0);
    Mark(1);
    const std::string kept = driver.Text("传世/牌/品名");
    EXPECT_EQ(kept, Bind<Label>(*driver.Find("所得")->Children()[1], "品名").Text());
    driver.Wait(4);
    KeepPicture("trial");
    driver.Click("确定");
    TrialRewardCanvas::ShowTrialRewards(5, {});
    Mark(2);
    Mark(2);
    driver.Click("确定");

    // Settled again, worse and then better.
    for (const auto& [index, actor] : ActorConfig::GetInstance().actorDic)
        GameParty::RecruitCharacter(index, false);
    for (const int level : {1, 12})
    {
        DebugTools::SetDifficult(level);
        SpecialEvent::ShowGamePassEvent();
        EXPECT_TRUE(level == 1 ? GlobalDataManager::GetGameScore() == score
                               : GlobalDataManager::GetGameScore() > score);
        EXPECT_TRUE(level == 1 ||
                    Bind<Label>(*driver.Find("通关结算Canvas"), "难度加成").Text() == "难度加成：3.8倍");
        driver.Wait(3);
        KeepPicture("settlement-all");
        ASSERT_TRUE(player.Finish(driver));
        ASSERT_EQ(Inheritance::TrialItems().size(), 1u);
    }

    GameParty::EndGame();
    GameParty::GotoScene(SceneIndex::TitleScene);
    Arrive();
    driver.Wait(2);
    ToInheritance("极高难度\n通关后解锁");
    for (const char* offer : {"紫夜", "苏七七", "10000继承点"})
        driver.ClickText(offer);
    KeepPicture("inheritance");
    Bearing("礼包", "试炼所得")->Get<Button>().Click();
    SetOut();
    EXPECT_EQ(GameParty::partyData->level, 3);
    EXPECT_TRUE(GameParty::IsCharacterInTeam(紫夜) && GameParty::IsCharacterInTeam(苏七七));
    EXPECT_EQ(GameParty::StartPoint(), 20);
    ASSERT_EQ(GameParty::ItemList().size(), 1u);
    EXPECT_EQ(GameParty::ItemList().front()->Name(), kept);
}

} // namespace
