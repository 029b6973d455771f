#include "Box.h"
#include "Canvas.h"
#include "Control.h"
#include "Files.h"
#include "Settings.h"
#include "Stack.h"
#include "Stage.h"
#include "config/SystemConfig.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/PartyBuffIndex.h"
#include "config/names/ShortcutType.h"
#include "foundation/telling/Story.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/ShortcutKeyManager.h"
#include "foundation/views/ToastManager.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "state/Playing.h"
#include "state/StoreAccountManager.h"
#include "state/saves/GlobalDataManager.h"
#include "state/screens/AchievementNotice.h"
#include "ui/menus/SystemSettingCanvas.h"
#include "ui/run/DifficultySelectCell.h"
#include "world/screens/PartyBuffListView.h"

using namespace stage;

namespace
{

constexpr int cancel = 27, submit = 13, up = 273, down = 274, right = 275;

using ScreensTest = Playing;

TEST_F(ScreensTest, SettingsCountAtOnceAndStay)
{
    SystemConfig::SetWindowType(9);
    SystemConfig::SetGold_Addtion(1.5f);
    driver.Click("设置");
    EXPECT_EQ(driver.Text("音乐/数值"), "20%");
    EXPECT_EQ(driver.Text("金钱/数值"), "150%");
    EXPECT_EQ(driver.Text("窗口"), "窗口3840x2160");
    EXPECT_EQ(SystemConfig::WindowType(), 9) << "looking changes nothing";

    driver.Drag("音乐/滑条", {2000, 0});
    driver.Click("音效/滑条");
    driver.Click("经验/滑条");
    driver.Click("布阵");
    driver.Click("窗口");
    driver.ClickText("窗口1920x1080");
    driver.Click("确定");
    EXPECT_FALSE(driver.Shows("设置界面"));
    Settings::Reload();
    EXPECT_EQ(SystemConfig::BGM_Value(), 1);
    EXPECT_FLOAT_EQ(SystemConfig::SE_Value(), 0.5f);
    EXPECT_EQ(SystemConfig::Exp_Addtion(), 1);
    EXPECT_TRUE(SystemConfig::EmbattlePrepare());
    EXPECT_EQ(SystemConfig::WindowType(), 2);
}

TEST_F(ScreensTest, KeysAreGivenToActions)
{
    const auto press = [&](const char* action, int key)
    {
        driver.ClickText(action);
        driver.Press(key);
        driver.Frames(3);
    };
    const auto key = ShortcutKeyManager::GetShortcutStr;
    driver.Click("设置");
    driver.Click("按键");
    press("技能1", 'b');
    EXPECT_EQ(key(ShortcutType::Skill1), "B");
    EXPECT_EQ(key(ShortcutType::Backpack), "");
    press("地图", cancel);
    EXPECT_EQ(key(ShortcutType::Map), "M") << "leaving keeps its key";
    EXPECT_TRUE(driver.Shows("按键设置")) << "the key that was refused doesn't close the screen";
    driver.Click("重置");
    driver.ClickText("确定");
    EXPECT_EQ(key(ShortcutType::Backpack), "B");

    driver.Press(down);
    driver.Press(submit);
    EXPECT_EQ(key(ShortcutType::Up), "W") << "the key that picks an action isn't its new one";
    driver.Hold(down, 1);
    driver.Press(submit);
    driver.Press('p');
    EXPECT_EQ(key(ShortcutType::Up), "P") << "an arrow held as the new key stays where it is";
    driver.Press(cancel);
    EXPECT_FALSE(driver.Shows("按键设置"));
}

TEST_F(ScreensTest, KeysAloneLeadThroughAllScreens)
{
    const auto press = [&](std::initializer_list<int> keys)
    {
        for (const int key : keys)
            driver.Press(key);
        driver.Frames(3);
    };
    press({down, down, down, submit});
    ASSERT_TRUE(driver.Shows("设置界面"));
    press({down, right});
    EXPECT_EQ(driver.Text("音乐/数值"), "25%");
    press({down, down, down, down, down, submit, down, down, submit});
    EXPECT_EQ(driver.Text("窗口"), "窗口1280x720");
    press({submit, cancel});
    EXPECT_TRUE(driver.Shows("设置界面")) << "only the list is folded up";
    press({down, submit, cancel});
    EXPECT_TRUE(SystemConfig::StaminaNotCost());
    EXPECT_FALSE(driver.Shows("设置界面"));
    ASSERT_TRUE(Control::UnderKeys());
    EXPECT_EQ(Control::UnderKeys()->Owner().name, "设置") << "whence they came";

    press({up, up, submit});
    ASSERT_TRUE(driver.Shows("难度选择Canvas"));
    press({right, right, submit});
    driver.Wait(0.5f);
    press({submit});
    ASSERT_TRUE(driver.WaitFor([] { return GameParty::gameStart; }));
    EXPECT_EQ(GameParty::partyData->level, 1);
}

TEST_F(ScreensTest, AScreenThatOpensAgainHasNothingChosenYet)
{
    Begin();
    GameParty::CityIndex() = CityIndex::Null; // in a town the people have the keys first
    GameParty::GotoCurrentScence();
    Arrive();
    for (const char key : {'c', 'y', 't', 'b', 'v', 'n', 'e'})
    {
        for (const int pressed : {int{key}, down, right, down})
            driver.Press(pressed);
        EXPECT_TRUE(Control::UnderKeys()) << key;
        ToastManager::ShowToast("自动保存");
        for (const int pressed : {cancel, cancel, int{key}})
            driver.Press(pressed);
        for (const float later : {0.f, 2.5f}) // the notice has gone by then
        {
            driver.Wait(later);
            EXPECT_FALSE(Control::UnderKeys()) << key << " after " << later;
        }
        driver.Press(cancel);
    }
}

TEST_F(ScreensTest, AFrameShowsWhereTheArrowKeysAre)
{
    driver.Click("设置");
    const auto besideTheSlider = [&]
    {
        const Box& slider = driver.Find("音乐/滑条")->Get<Box>();
        const Vec2 at = Canvas::ToWindow(Vec2(slider.SceneCentre()) - Vec2{slider.Size().x / 2 + 7, 0});
        return Stage::Paint().At(static_cast<int>(at.x), static_cast<int>(at.y));
    };
    const auto paper = besideTheSlider();
    driver.PointAt("音乐/滑条");
    EXPECT_EQ(besideTheSlider(), paper);
    driver.Press(down);
    EXPECT_NE(besideTheSlider(), paper);
    AlertViewManager::ShowAlertView("", "", "确定", {});
    driver.Frames(2);
    const auto veiled = besideTheSlider();
    driver.PointAt(Vec2{5, 5});
    EXPECT_EQ(besideTheSlider(), veiled) << "no frame beneath what has the keys now";
}

TEST_F(ScreensTest, HellOpensAfterAFinishedRun)
{
    GlobalDataManager::GetGlobalData(true);
    driver.Click("开始");
    driver.ClickText("地狱");
    EXPECT_EQ(Toast(), "地狱难度需要通关一次游戏后才会解锁！");
    driver.Press(cancel);
    GameParty::partyData->uuid = "run";
    GlobalDataManager::SettleSaveData({.userId = GameParty::CurrentUserId()});
    driver.Click("开始");
    driver.Click("层数");
    driver.ClickText("地狱Ⅲ");
    driver.ClickText("极高难度\n通关后解锁");
    SetOut();
    EXPECT_EQ(GameParty::partyData->level, 5);
}

TEST_F(ScreensTest, NamesEveryDifficulty)
{
    const std::pair<int, const char*> names[] = {
        {0, "普通"}, {2, "挑战"}, {3, "地狱Ⅰ"}, {12, "地狱Ⅹ"}, {13, "地狱"}};
    for (const auto& [level, name] : names)
        EXPECT_EQ(DifficultySelectCell::GetLevelName(level), name);
}

TEST_F(ScreensTest, GoodFortuneShowsUntilItRunsOut)
{
    auto& buffs = GameParty::partyData->worldMapBuff.partyBuffs;
    buffs = {{PartyBuffIndex::经验增加2, 10, 150}, {PartyBuffIndex::爆率增加1, 150, 150}};
    Object& canvas = Scenes::Root().AddChild("hud");
    canvas.Add<Canvas>().order = 800;
    Object& row = canvas.AddChild("row");
    row.Add<Stack>(Axis::Across).spacing = {20, 0};
    row.Add<PartyBuffListView>();
    row.position = {-Canvas::size.x / 2 + 100, 0};
    driver.Frames(2);
    ASSERT_EQ(row.Children().size(), 2u);
    driver.PointAt(Canvas::ToWindow(row.Children()[1]->Get<Box>().SceneCentre()));
    EXPECT_EQ(driver.Text("背景/时间"), "效果持续3个时辰");
    const Box& tip = driver.Find("PartyBuffInfoView")->Search("背景")->Get<Box>();
    EXPECT_GE(tip.SceneCentre().x - tip.Size().x / 2, -Canvas::size.x / 2) << "it is cut off";
    KeepPicture("fortune");
    GameParty::TimeElapse(10);
    EXPECT_FALSE(row.Children()[1]->Active());
    EXPECT_FALSE(driver.Shows("PartyBuffInfoView"));
    driver.PointAt(Canvas::ToWindow(row.Children()[0]->Get<Box>().SceneCentre()));
    GameParty::TimeElapse(50);
    EXPECT_EQ(driver.Text("背景/时间"), "效果持续2个时辰");
}

TEST_F(ScreensTest, TheNoticeOfAnAchievementWaitsUntilNoScreenLiesUnderIt)
{
    Begin();
    GameParty::RecruitCharacter(CharacterIndex::凛月, false);
    for (const bool free : {true, false, true})
    {
        driver.Wait(0.5f);
        EXPECT_EQ(driver.Shows("成就/名称"), free);
        driver.Press(free ? 'i' : cancel);
    }
}

Script Tell()
{
    co_await Story::Narrate("少女还没有说出名字。");
}

TEST_F(ScreensTest, TheNoticeOfAnAchievementGivesNothingAwayThatAStoryIsAboutToTell)
{
    Begin();
    Tell().Start();
    GameParty::RecruitCharacter(CharacterIndex::顾梦瑶, false);
    driver.Wait(5);
    EXPECT_FALSE(driver.Shows("成就/名称"));
    driver.Press(submit);
    driver.Wait(0.5f);
    EXPECT_EQ(driver.Text("成就/名称"), "顾梦瑶入队");
}

TEST_F(ScreensTest, AnAchievementThatWasStillToBeToldIsToldAfterTheNextStart)
{
    Begin();
    Tell().Start();
    GameParty::RecruitCharacter(CharacterIndex::顾梦瑶, false);
    driver.Wait(2);
    const std::string atTheEnd = Files::Read("settings.txt").value_or("");
    driver.Press(submit);
    driver.Wait(5);
    for (const bool isUntold : {false, true})
    {
        if (isUntold)
            Files::Write("settings.txt", atTheEnd);
        Settings::Reload();
        AchievementNotice::TellTheRest();
        driver.Wait(0.5f);
        EXPECT_EQ(driver.Text("成就/名称"), isUntold ? "顾梦瑶入队" : "");
    }
}

TEST_F(ScreensTest, WithoutAnAccountTheTitleOnlySignsIn)
{
    StoreAccountManager::StoreLogout();
    driver.Click("开始");
    EXPECT_FALSE(driver.Shows("难度选择Canvas"));
    driver.Frames(3);
    EXPECT_FALSE(StoreAccountManager::StoreUserId().empty());
    driver.Click("开始");
    EXPECT_TRUE(driver.Shows("难度选择Canvas"));
    driver.Press(cancel);
    driver.Click("致谢");
    EXPECT_FALSE(driver.Reachable("开始"));
    driver.Press(cancel);
    driver.Click("退出");
    EXPECT_TRUE(Stage::Quitting());
}

} // namespace
