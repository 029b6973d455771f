#include "config/OwnTables.h"
#include "config/names/ItemIndex.h"
#include "config/names/ShortcutType.h"
#include "config/names/VariableIndex.h"
#include "foundation/telling/EventDisplayView.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/ShortcutKeyManager.h"
#include "model/GameItem.h"
#include "state/GameData.h"
#include "state/Playing.h"

namespace
{

using MenuBar = Playing;

TEST_F(MenuBar, OpensTheSheetByButtonAndKey)
{
    Begin();
    KeepPicture("menu-bar");
    EXPECT_FALSE(driver.Shows("栏/地图")) << "a city has no map";
    driver.Click("栏/人物");
    EXPECT_TRUE(driver.Shows("角色介绍"));
    driver.Press('b');
    EXPECT_FALSE(driver.Shows("个人信息Canvas")) << "the key closes it instead of changing the tab";
    driver.Press('b');
    EXPECT_TRUE(driver.Shows("行囊"));
    driver.Press('c');
    EXPECT_FALSE(driver.Shows("系统界面"));
    driver.Press(27);
    EXPECT_FALSE(driver.Shows("个人信息Canvas"));
    EXPECT_FALSE(driver.Shows("系统界面"));

    ShortcutKeyManager::SetShortcutKeys(ShortcutType::System, 'b');
    driver.Frames(1);
    EXPECT_FALSE(driver.Shows("栏/背包/键")) << "its key is another's now";
    EXPECT_EQ(driver.Text("栏/系统/键"), "B");
    ShortcutKeyManager::ResetShortcutKeys();
}

TEST_F(MenuBar, TheKeyThatAnswersAQuestionIsNoActionsNewOne)
{
    constexpr int right = 275, submit = 13, cancel = 27;
    const auto key = []
    {
        return ShortcutKeyManager::GetShortcutStr(ShortcutType::Map);
    };
    driver.Click("设置");
    driver.Click("按键");
    driver.ClickText("地图");
    driver.Click("重置");
    driver.Wait(0.5f); // until the question can have been read
    for (const int pressed : {right, right, submit})
        driver.Press(pressed);
    EXPECT_EQ(key(), "M");
    driver.Press('p');
    EXPECT_EQ(key(), "M") << "the action doesn't wait any longer";

    driver.ClickText("地图");
    AlertViewManager::ShowAlertView("", "真的？", "确定", {}); // one that comes by itself
    driver.Wait(0.5f);
    driver.Press(submit);
    EXPECT_EQ(key(), "M");
    driver.Press('p');
    EXPECT_EQ(key(), "P");
    driver.Press(cancel);
    EXPECT_FALSE(driver.Shows("按键设置"));
}

TEST_F(MenuBar, ScreensOpenAndCloseThoughTheirLayoutsBreakOff)
{
    Begin();
    GameData::SetVariable(VariableIndex::助战位提示, 1); // or the line-up begins with a word about it
    {
        const OwnTables own;
        for (const std::string& path : stage::Resources::Below("layouts/Prefab", ".xml"))
        {
            const std::string text = stage::Resources::Text(path + ".xml");
            own.WriteFile(path + ".xml", text.substr(0, text.find('\n')));
        }
        for (const auto& [key, screen] : {std::pair('b', "个人信息Canvas"),
                                          {'v', "星图Canvas"},
                                          {'n', "装备打造Canvas"},
                                          {'t', "任务列表Canvas"},
                                          {'q', "队列Canvas"},
                                          {'e', "敌人图鉴Canvas"},
                                          {'c', "系统界面"}})
        {
            driver.Press(key);
            driver.Frames(5);
            EXPECT_TRUE(driver.Shows(screen)) << screen;
            driver.Press(27);
            EXPECT_FALSE(driver.Shows(screen)) << screen;
        }
        bool told = false;
        EventDisplayView::Show(MakeItem(ItemIndex::星石), [&](int) { told = true; });
        driver.Frames(2);
        driver.Press(13);
        EXPECT_TRUE(told) << "a story waits for the answer";
    }
    EXPECT_FALSE(std::exchange(errors.said, {}).empty());
}

} // namespace
