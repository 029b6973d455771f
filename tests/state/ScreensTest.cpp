#include "state/Playing.h"

TEST_F(Playing, Looks)
{
    Look("title");
    driver.Wait(8);
    Look("title2");
    driver.Click("致谢");
    driver.Wait(.3f);
    Look("credits");
    driver.Press(27);
    driver.Click("设置");
    driver.Wait(.3f);
    Look("settings");
    driver.Click("按键");
    driver.Wait(.3f);
    Look("keys");
    driver.Press(27);
    driver.Click("读取");
    driver.Wait(.3f);
    Look("load-empty");
    driver.Press(27);
    driver.Click("开始");
    driver.Wait(.3f);
    Look("difficulty");
    driver.ClickText("普通");
    driver.WaitFor([] { return GameParty::gameStart; });
    driver.Wait(1);
    Look("city");
    driver.Press('c');
    driver.Wait(.3f);
    Look("pause");
    driver.Click("保存");
    driver.Wait(.3f);
    driver.ClickText("存档2");
    driver.Wait(.3f);
    Look("saved");
    driver.Press('k');
    driver.Press('c');
    driver.Click("读取");
    driver.Wait(.3f);
    Look("load");
}
