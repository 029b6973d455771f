#include "Random.h"
#include "Scenes.h"
#include "config/names/CityIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/SceneIndex.h"
#include "config/names/VariableIndex.h"
#include "foundation/telling/Script.h"
#include "npc/StoryPlayer.h"
#include "state/GameData.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "state/Playing.h"
#include "state/saves/SaveData.h"
#include "state/saves/SaveManager.h"

namespace
{

using Opening = Playing;

// All that a save would keep, but for the run's id, when it was saved and how long it was played.
std::string State()
{
    SaveData save = SaveManager::CreateSaveData();
    save.saveTime = 0;
    save.partyData->uuid.clear();
    save.partyData->gameDuration = 0;
    return SerializeObject(save);
}

bool HasFirstTask()
{
    return GameParty::GetAcceptTask(GameTaskIndex::找萧凌云谈话) != nullptr;
}

TEST_F(Opening, EndsTheSameReadOrSkippedAnywhere)
{
    std::string morning;
    for (const std::size_t reads : {1000, 0, 6, 9, 15, 20, 23, 30})
    {
        stage::Random::Seed(7);
        NewGame();
        StoryPlayer player;
        player.skips = true;
        player.reads = reads;
        ASSERT_TRUE(player.Finish(driver));
        EXPECT_TRUE(HasFirstTask()) << reads;
        EXPECT_FALSE(driver.Shows("TempSceneCanvas"));
        if (morning.empty())
            morning = State();
        EXPECT_EQ(State(), morning) << "skipped after " << reads << " lines";
        GameParty::EndGame();
        GameParty::GotoScene(SceneIndex::TitleScene);
        driver.Wait(2);
    }
}

// During the first night the player can't leave, save or open a menu. A save that was made then all the same
// begins the night anew.
TEST_F(Opening, HoldsThePlayerUntilItIsOver)
{
    NewGame();
    const auto readOn = [this](int lines)
    {
        for (int line = 0; line < lines; line++)
        {
            driver.Wait(2);
            driver.Press(13);
        }
    };
    for (const int lines : {0, 2, 7, 4})
    {
        readOn(lines);
        for (const int key : {27, int{'c'}, int{'t'}, int{'k'}})
            driver.Press(key);
        driver.Click("离开");
        EXPECT_TRUE(Script::Running());
        EXPECT_EQ(GameParty::CityIndex(), CityIndex::灵汐派);
        EXPECT_FALSE(driver.Shows("系统界面"));
        EXPECT_FALSE(driver.Shows("任务列表Canvas"));
        EXPECT_EQ(GameParty::partyData->saveIndex, -1);
    }
    ASSERT_TRUE(SaveManager::SaveGame(3));
    GameParty::StartGame(SaveManager::GetSaveData(3));
    driver.WaitFor([] { return stage::Scenes::Settled(); });
    driver.Wait(1);
    EXPECT_EQ(driver.Text("旁白"), "夜晚，灵汐派藏剑阁中……");
    StoryPlayer player;
    EXPECT_TRUE(player.Finish(driver));
    EXPECT_TRUE(HasFirstTask());
}

TEST_F(Opening, HasItsCounterpartsAtTheEndOfTheStory)
{
    using enum VariableIndex;
    const struct
    {
        int before, after;
        GameTaskIndex task;
    } cases[] = {{2, 3, GameTaskIndex::重启魔渊封印},
                 {6, 7, GameTaskIndex::追杀陆鼎天},
                 {4, 4, GameTaskIndex::找萧凌云谈话}};
    Begin();
    for (const auto& [before, after, task] : cases)
        for (const bool skips : {false, true})
        {
            GameParty::AcceptTasks().clear();
            GameData::SetVariable(灵汐派下山, 1);
            GameData::SetVariable(最终决战, before);
            GameParty::GotoCurrentScence();
            driver.Wait(1);
            StoryPlayer player;
            player.skips = skips;
            EXPECT_TRUE(player.Finish(driver));
            EXPECT_EQ(GameData::GetVariable(最终决战), after);
            EXPECT_EQ(GameParty::GetAcceptTask(task) != nullptr, before != after);
        }
    const stage::Rect wilds{-47, -133, 86, 44};
    EXPECT_TRUE(wilds.Contains({static_cast<float>(GameData::GetVariable(陆鼎天坐标x)),
                                static_cast<float>(GameData::GetVariable(陆鼎天坐标y))}));
}

// What a new player does who follows what the screen says.
TEST_F(Opening, LeadsToTheFirstTaskAndDownTheMountain)
{
    Begin();
    driver.Wait(2);
    KeepPicture("morning");
    driver.Press(27);
    driver.Wait(1.5f);
    KeepPicture("not-yet");
    EXPECT_EQ(driver.Text("正文"), "还是先跟大师兄打个招呼，再下山吧！");
    driver.Press(13);
    ASSERT_TRUE(driver.ClickText("萧凌云"));
    driver.Frames(3);
    KeepPicture("menu");
    StoryPlayer player;
    player.answers = {"对话"};
    EXPECT_TRUE(player.Finish(driver));
    KeepPicture("farewell");
    EXPECT_FALSE(HasFirstTask());
    EXPECT_EQ(GameData::GetVariable(VariableIndex::灵汐派下山), 1);
    EXPECT_TRUE(driver.Shows("在场"));
    ASSERT_TRUE(driver.ClickText("张怀远"));
    driver.Press(27);

    ASSERT_TRUE(driver.Click("离开"));
    driver.Wait(3);
    KeepPicture("map");
    EXPECT_TRUE(GameParty::isInWorldScene());
    EXPECT_TRUE(player.Finish(driver));
    driver.Press('c');
    EXPECT_TRUE(driver.Shows("系统界面"));
    driver.Press(27);
    driver.Press('s');
    driver.Wait(0.3f);
    driver.Press('w');
    driver.Wait(3);
    EXPECT_EQ(GameParty::CityIndex(), CityIndex::灵汐派);
    EXPECT_FALSE(Script::Running());
    EXPECT_EQ(GameParty::ExploredCity().size(), 1u);
}

} // namespace
