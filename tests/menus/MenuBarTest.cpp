#include "config/names/ShortcutType.h"
#include "foundation/views/ShortcutKeyManager.h"
#include "state/Playing.h"

namespace
{

using MenuBar = Playing;

TEST_F(MenuBar, OpensTheSheetByButtonAndKey)
{
    Begin();
    Look("menu-bar");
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

} // namespace
