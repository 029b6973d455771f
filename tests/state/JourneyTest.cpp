#include "Account.h"
#include "Application.h"
#include "Stage.h"
#include "config/SystemConfig.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/CharacterConfig.h"
#include "config/registries/CityConfig.h"
#include "dungeon/SecretPlaceData.h"
#include "foundation/telling/EventCallback.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/LoadingCanvas.h"
#include "model/GameActor.h"
#include "npc/StoryPlayer.h"
#include "state/GameData.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "state/Playing.h"
#include "state/StoreAccountManager.h"
#include "state/saves/SaveData.h"
#include "state/saves/SaveManager.h"
#include "state/screens/LoadGameCanvas.h"
#include "story/Deeds.h"
#include "ui/menus/SystemCanvas.h"

using namespace stage;

namespace
{

class JourneyTest : public Playing
{
protected:
    ~JourneyTest() override
    {
        Account::SetFate({});
        Application::PretendMobile(false);
        StoreAccountManager::addictionFlag = false;
    }
    int Scene() const { return Scenes::Current(); }
};

TEST_F(JourneyTest, SavedAndLoadedFromTheTitleNothingIsDifferent)
{
    Begin();
    GameParty::GainGold(233);
    driver.Wait(3);
    const auto before = GameParty::partyData;
    EXPECT_GE(before->gameDuration, 3);

    SystemCanvas::ShowSystemView();
    driver.Click("保存");
    driver.ClickText("存档3");
    EXPECT_EQ(Toast(), "保存成功！");
    driver.Press(27);
    driver.Frames(3);
    EXPECT_EQ(Scene(), 2) << "the pause is over, but nobody leaves the town";
    SystemCanvas::ShowSystemView();
    driver.Click("标题");
    driver.ClickText("确定");
    driver.Wait(2);
    EXPECT_EQ(Scene(), 0);
    EXPECT_FALSE(GameParty::gameStart);
    EXPECT_EQ(GameParty::Gold(), 0);

    driver.Click("读取");
    driver.ClickText("存档1");
    EXPECT_EQ(Scene(), 0) << "nothing is saved there";
    driver.ClickText("存档3");
    Arrive();
    EXPECT_TRUE(GameParty::gameStart);
    EXPECT_EQ(Scene(), 2);
    const GamePartyData& after = *GameParty::partyData;
    EXPECT_EQ(after.gold, before->gold);
    EXPECT_EQ(after.cityIndex, before->cityIndex);
    EXPECT_EQ(after.uuid, before->uuid);
    EXPECT_EQ(after.saveIndex, 2);
    EXPECT_NEAR(after.gameDuration, before->gameDuration, 1);
}

TEST_F(JourneyTest, ThePartyIsWhereItsRecordSays)
{
    Begin();
    GameParty::SetSecretPlaceData(std::make_unique<SecretPlaceData>(SecretPlaceIndex::关外_树林1));
    GameParty::Direction() = Direction::Right;
    GameParty::GotoCurrentScence();
    Arrive();
    EXPECT_EQ(Scene(), 3);
    GameParty::GetSecretPlaceInfo()->rewardsProcess = 500;
    GameParty::LeaveSecretPlace(SecretPlaceIndex::关外_树林1);
    Arrive();
    EXPECT_EQ(Scene(), 2) << "back in the city";
    EXPECT_EQ(GameParty::Direction(), Direction::Left);
    EXPECT_EQ(GameParty::GetSecretPlaceInfo(SecretPlaceIndex::关外_树林1).rewardsProcess, 100);
    GameParty::LeaveCity();
    Arrive();
    EXPECT_EQ(Scene(), 1);
    EXPECT_TRUE(GameParty::isInWorldScene());
    EXPECT_EQ(GameParty::Pos(), CityConfig::GetCityPos(CityIndex::灵汐派));
}

TEST_F(JourneyTest, EscapeClosesOneScreenAtATimeAndLeavesNoPlace)
{
    Begin();
    const auto escape = [this]
    {
        driver.Press(27);
        driver.Frames(3);
    };
    const auto lookAround = [&](std::initializer_list<std::vector<const char*>> ways)
    {
        const int scene = Scene();
        for (const std::vector<const char*>& screens : ways)
        {
            SystemCanvas::ShowSystemView();
            for (const char* screen : screens)
                ASSERT_TRUE(driver.Click(screen));
            for (std::size_t left = screens.size(); left > 0; left--)
            {
                EXPECT_FALSE(driver.Shows("系统界面")) << screens.front();
                escape();
            }
            EXPECT_TRUE(driver.Reachable("继续")) << screens.front();
            escape();
            EXPECT_FALSE(driver.Shows("系统界面"));
            EXPECT_FALSE(AlertViewManager::GetAlertActive());
            EXPECT_EQ(Scene(), scene);
        }
    };
    lookAround({{"保存"}, {"读取"}, {"设置", "按键"}});
    GameParty::LeaveCity();
    Arrive();
    lookAround({{"保存"}, {"读取"}, {"设置", "按键"}});
    GameParty::SetSecretPlaceData(std::make_unique<SecretPlaceData>(SecretPlaceIndex::关外_树林1));
    GameParty::GotoCurrentScence();
    Arrive();
    StoryPlayer reader;
    ASSERT_TRUE(reader.Finish(driver));
    lookAround({{"读取"}, {"设置", "按键"}});
}

TEST_F(JourneyTest, ALostFightGoesBackToItsCheckpoint)
{
    Begin();
    GameCharacter* friendly = CharacterConfig::GetGameCharacter(CharacterIndex::凛月);
    GameParty::SpareSave();
    GameParty::GainGold(10);
    GameParty::TemporarySave();
    GameParty::RecruitCharacter(*friendly, true, false);
    GameParty::GainGold(1000);
    GameParty::partyData->autoBattle = true;

    GameParty::TemporaryLoad();
    EXPECT_EQ(GameParty::Gold(), 1110);
    driver.ClickText("确定");
    Arrive();
    EXPECT_EQ(GameParty::Gold(), 110);
    EXPECT_TRUE(GameParty::partyData->autoBattle) << "what the player chose since stays";
    EXPECT_FALSE(GameParty::IsCharacterInTeam(CharacterIndex::凛月));
    EXPECT_EQ(CharacterConfig::GetGameCharacter(CharacterIndex::凛月), friendly)
        << "people stay who they are";

    StoreAccountManager::StoreLogout();
    GameParty::TemporaryAndSpareLoad();
    driver.ClickText("回到之前");
    Arrive();
    EXPECT_EQ(GameParty::Gold(), 100) << "also without an account";

    GameParty::partyData->uuid = "another run";
    GameParty::TemporaryLoad();
    EXPECT_EQ(driver.Text("说明"), "临时存档点读取失败！");
    driver.ClickText("确定");
    EXPECT_EQ(GameParty::Gold(), 100);
}

TEST_F(JourneyTest, WithoutAnAccountNothingBeginsAndNothingHangs)
{
    Begin();
    SaveManager::SaveGame(0);
    auto save = SaveManager::GetSaveData(0);
    const auto party = GameParty::partyData;
    StoreAccountManager::StoreLogout();
    Account::SetFate({.signIn = Account::Answer::Cancelled});
    LoadingCanvas::LoadingStart();
    GameParty::StartGame(std::move(save));
    EXPECT_FALSE(LoadingCanvas::isLoading());
    Application::PretendMobile(true);
    LoadingCanvas::LoadingStart();
    GameParty::StartNewGame(2);
    EXPECT_FALSE(LoadingCanvas::isLoading());
    EXPECT_EQ(GameParty::partyData, party);
}

TEST_F(JourneyTest, ThePlayTimeRulesSendTheRunHome)
{
    Begin();
    GameParty::GainGold(1);
    Account::SetFate({.compliance = 1030});
    Account::ReportCompliance(1030);
    driver.Frames(3);
    EXPECT_EQ(Toast(), "当前用户在该时段无法进行游戏！");
    EXPECT_EQ(driver.Text("说明"), "当前用户无法在当前时段进行游戏，将自动存档并返回至标题界面！");

    LoadGameCanvas::ShowView();

    // If the run can't be saved, the player is asked before it ends.
    Files::Write("UserData/AutoSave", "in the way");
    driver.ClickText("确定");
    EXPECT_EQ(driver.Text("说明"), "自动存档失败，确定要返回标题界面？");
    driver.ClickText("取消");
    driver.Frames(3);
    EXPECT_TRUE(GameParty::gameStart);
    errors.said.clear();
    Files::Delete("UserData/AutoSave");
    driver.ClickText("确定");
    LoadingCanvas::LoadingStart(); // a save is chosen before the title shows
    driver.Wait(1);
    EXPECT_EQ(Scene(), 0);
    EXPECT_TRUE(driver.Reachable("开始")) << "no screen of the run lies over the title";
    ASSERT_EQ(SaveManager::GetAutoSaveDataPreivews().size(), 1u);
    EXPECT_EQ(SaveManager::GetAutoSaveDataPreivews()[0].gold, 101);

    GameParty::StartNewGame(0);
    EXPECT_EQ(Toast(), "防沉迷检测未通过，当前无法进入游戏！");
    EXPECT_FALSE(GameParty::gameStart);
    Account::ReportCompliance(500);
    driver.Frames(2);
    GameParty::StartNewGame(0);
    EXPECT_TRUE(GameParty::gameStart);
}

TEST_F(JourneyTest, SavesOfOthersAreLoadedAfterAWarning)
{
    Begin();
    GameParty::partyData->userId = "somebody else";
    SaveManager::SaveGame(0);
    GameParty::GainGold(5);
    LoadGameCanvas::ShowView();
    driver.ClickText("存档1");
    driver.ClickText("取消");
    EXPECT_EQ(GameParty::Gold(), 105);
    driver.ClickText("存档1");
    driver.ClickText("继续");
    Arrive();
    EXPECT_EQ(GameParty::Gold(), 100);
    EXPECT_TRUE(SystemConfig::CloseLoadTips());
}

TEST_F(JourneyTest, AFinishedStoryIsSettledAgainAfterLoading)
{
    Begin();
    GameData::SetVariable(VariableIndex::最终决战, 8);
    GameData::SetVariable(VariableIndex::圣天教主线, 10);
    SaveManager::SaveGame(0);
    GameParty::StartGame(SaveManager::GetSaveData(0));
    EXPECT_TRUE(EventCallback::citySenceCallback);
    driver.Frames(2);
    const auto achievements = Account::Achievements();
    EXPECT_NE(std::ranges::find(achievements, "51"), achievements.end());
    for (int line = 0; line < 5 && !driver.Shows("成就/名称"); ++line)
    {
        driver.Press(13);
        driver.Wait(0.5f);
    }
    EXPECT_EQ(driver.Text("成就/名称"), "大破落华寺");
}

} // namespace
