#include "Account.h"
#include "Application.h"
#include "Input.h"
#include "config/names/CityIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/SceneIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/VariableIndex.h"
#include "dungeon/SecretPlaceData.h"
#include "npc/StoryPlayer.h"
#include "state/GameData.h"
#include "state/GameParty.h"
#include "state/Playing.h"
#include "state/StoreAccountManager.h"
#include "state/saves/SaveManager.h"
#include "story/Deeds.h"

using stage::Application;
using stage::Scenes;

namespace
{

// What stories, keys and clocks do when one scene follows another.
class SceneChanges : public Playing
{
protected:
    SceneChanges()
    {
        Begin();
        GameParty::AcceptTasks().clear();
        GameData::SetVariable(VariableIndex::灵汐派下山, 2);
    }
    ~SceneChanges() override
    {
        stage::Account::SetFate({});
        StoreAccountManager::addictionFlag = false;
    }

    void GoTo(SceneIndex scene)
    {
        GameParty::CityIndex() = scene == SceneIndex::WorldMapScene ? CityIndex::Null : CityIndex::灵汐派;
        GameParty::SetSecretPlaceData(scene == SceneIndex::SecretPlaceScene ? Cave() : nullptr);
        GameParty::GotoCurrentScence();
        Arrive();
    }
    static std::unique_ptr<SecretPlaceData> Cave()
    {
        auto cave = std::make_unique<SecretPlaceData>();
        cave->index = SecretPlaceIndex::灵汐派_禁地;
        return cave;
    }
    static SceneIndex Scene() { return static_cast<SceneIndex>(Scenes::Current()); }
    static void MakeAutosaveDue() { SaveManager::autoSaveTicks -= 301 * Application::ticksPerSecond; }
    static std::size_t Autosaves() { return SaveManager::GetAutoSaveDataPreivews().size(); }

    StoryPlayer player;
    int steps = 0;
};

constexpr SceneIndex scenesOfARun[] = {SceneIndex::CityScene, SceneIndex::WorldMapScene,
                                       SceneIndex::SecretPlaceScene};

Script LeaveAndWaitForTheCity(int* steps)
{
    GameParty::LeaveCity();
    co_await Story::CityStarts();
    ++*steps;
}

TEST_F(SceneChanges, AStoryThatWaitsForAnotherSceneLeavesThePlayerFree)
{
    LeaveAndWaitForTheCity(&steps).Start();
    Arrive();
    driver.Press('c');
    EXPECT_TRUE(driver.Shows("标题"));
    driver.Press(27);
    EXPECT_EQ(steps, 0);
    EXPECT_FALSE(player.Finish(driver)) << "that story hasn't come to its end";
    GoTo(SceneIndex::CityScene);
    EXPECT_EQ(steps, 1);
}

Script ComeInTwice(int* steps)
{
    for (; *steps < 2; ++*steps)
    {
        GameParty::GotoCurrentScence();
        co_await Story::CityStarts();
    }
}

TEST_F(SceneChanges, AStoryMayWaitForTheSameStartAgain)
{
    ComeInTwice(&steps).Start();
    Arrive();
    EXPECT_EQ(steps, 2);
}

Script FightAndBoast(int region)
{
    co_await Story::Fight(GameEventType::恶霸, "永安城");
    co_await Story::CityStarts();
    co_await Story::Narrate("承让。");
    GameParty::RegionIndex() = region;
}

TEST_F(SceneChanges, ThePlaceTellsItsStoryAfterTheOneThatGoesOn)
{
    GameData::SetVariable(VariableIndex::最终决战, 6);
    FightAndBoast(1).Start();
    EXPECT_TRUE(player.Finish(driver));
    EXPECT_EQ(GameData::GetVariable(VariableIndex::最终决战), 6) << "the party has gone elsewhere";

    FightAndBoast(1).Start();
    EXPECT_TRUE(player.Finish(driver));
    EXPECT_TRUE(std::string("承让。").starts_with(player.lines.at(0)));
    EXPECT_EQ(GameData::GetVariable(VariableIndex::最终决战), 7);
}

Script Lose(bool hasLastWords)
{
    Story::Checkpoint();
    GameData::SetVariable(VariableIndex::进入永安城, 5);
    co_await Story::Fight(GameEventType::恶霸, "永安城");
    if (hasLastWords)
    {
        co_await Story::BackInPlace();
        co_await Story::Narrate("技不如人。");
    }
    co_await Story::GoBack();
}

TEST_F(SceneChanges, ALostFightLeadsBackWhereverItWasFought)
{
    player.wins = false;
    for (const SceneIndex scene : scenesOfARun)
        for (const bool hasLastWords : {false, true})
        {
            GoTo(scene);
            EXPECT_TRUE(player.Finish(driver)) << NameOf(scene);
            Lose(hasLastWords).Start();
            EXPECT_TRUE(player.Finish(driver)) << NameOf(scene);
            EXPECT_EQ(GameData::GetVariable(VariableIndex::进入永安城), 0) << NameOf(scene);
            EXPECT_EQ(Scene(), scene);
        }
    EXPECT_EQ(player.fights.size(), 6u);
}

TEST_F(SceneChanges, TheClockSavesOnTheMapAlone)
{
    MakeAutosaveDue();
    for (const SceneIndex scene : {SceneIndex::SecretPlaceScene, SceneIndex::CityScene})
    {
        GoTo(scene);
        EXPECT_EQ(Autosaves(), 0u) << NameOf(scene);
    }
    GoTo(SceneIndex::WorldMapScene);
    EXPECT_EQ(Autosaves(), 1u);

    GameParty::EndGame();
    MakeAutosaveDue();
    driver.Frames(2);
    EXPECT_EQ(Autosaves(), 1u) << "a run that has ended";
}

TEST_F(SceneChanges, ThePlayTimeRuleWaitsBeforeADungeon)
{
    GoTo(SceneIndex::SecretPlaceScene);
    stage::Account::ReportCompliance(1050);
    driver.Frames(3);
    EXPECT_FALSE(driver.Shows("AlertCanvas"));
    GoTo(SceneIndex::WorldMapScene);
    EXPECT_EQ(driver.Text("说明"), "当前用户游戏时长受到限制，将自动存档并返回至标题界面！");
}

TEST_F(SceneChanges, ThePlayTimeRuleLeadsToTheTitleFromAFullDisk)
{
    GoTo(SceneIndex::WorldMapScene);
    stage::Files::Write("UserData/AutoSave", "in the way");
    stage::Account::ReportCompliance(1050);
    driver.Frames(3);
    driver.ClickText("确定");
    EXPECT_EQ(driver.Text("说明"), "自动存档失败，确定要返回标题界面？");
    driver.ClickText("确定");
    Arrive();
    EXPECT_FALSE(GameParty::gameStart);
    errors.said.clear();
}

TEST_F(SceneChanges, TwoKeysInOneFrameOpenOneThing)
{
    driver.Press(275); // to the first of the people
    stage::Input::FeedKey('c', true);
    driver.Press(13);
    stage::Input::FeedKey('c', false);
    EXPECT_TRUE(driver.Shows("标题"));
    EXPECT_FALSE(Script::Running());
}

} // namespace
