#include "Control.h"
#include "Party.h"
#include "config/names/StarDiskIndex.h"
#include "model/GameActor.h"
#include "state/DebugTools.h"
#include "state/GameParty.h"
#include "state/progress/StarDiskDraft.h"

using namespace stage;
using enum StarDiskIndex;

namespace
{

using StarChart = Party;

const StarDiskItem& Star(StarDiskIndex index)
{
    return StarDiskManager::StarItemDic().at(index);
}

TEST_F(StarChart, AFullOneGivesNineFightersAndEndsWithItsRun)
{
    BeginWith({});
    GameActor& hero = *GameParty::GameBattlers().front();
    const int hpBefore = hero.GetMaxHp();
    GameParty::StartPoint() = 0;
    for (const auto& [index, star] : StarDiskManager::StarItemDic())
        GameParty::StartPoint() += star.starPointCost * star.maxLevel;
    StarDiskDraft chart;
    for (const auto& [index, star] : StarDiskManager::StarItemDic())
        while (chart.CanRaise(star))
            chart.Raise(star);
    EXPECT_GE(StarDiskManager::StarItemDic().size(), 69u);
    EXPECT_EQ(chart.FreePoints(), 0);
    EXPECT_EQ(hero.GetMaxHp(), hpBefore) << "nothing holds before it is saved";

    ASSERT_TRUE(chart.Save());
    EXPECT_EQ(GameParty::GetMaxEmbattleCount(), 9);
    EXPECT_EQ(GameParty::GetMaxAssistCount(), 3);
    EXPECT_EQ(StarDiskManager::GetAttributeValue(AttributeType::AtkExtra), 50);
    EXPECT_EQ(StarDiskManager::GetAttributeValue(AttributeType::DmgReduce), 0.01f * 10);
    EXPECT_GT(hero.GetMaxHp(), hpBefore + 500);
    EXPECT_EQ(hero.GetHp(), hero.GetMaxHp());

    GameParty::TemporarySave();
    StarDiskManager::attributeDic.fill(0);
    GameParty::TemporaryLoad(false);
    Arrive();
    EXPECT_EQ(StarDiskManager::GetAttributeValue(AttributeType::AtkExtra), 50);
    GameParty::StartNewGame(0);
    EXPECT_EQ(StarDiskManager::GetAttributeValue(AttributeType::AtkExtra), 0);
}

TEST_F(StarChart, NodesHoldEachOtherUpAndTakingBackCostsGold)
{
    GameParty::StartPoint() = 11;
    GameParty::StarPartyDic() = {{攻击Ⅰ, 6}, {攻击Ⅱ, 1}};
    StarDiskDraft chart;
    EXPECT_FALSE(chart.CanRaise(Star(防御Ⅰ))) << "no point is free";
    chart.Lower(Star(攻击Ⅰ));
    EXPECT_FALSE(chart.CanLower(Star(攻击Ⅰ))) << "the next one needs five";
    chart.Raise(Star(攻击Ⅰ));
    EXPECT_FALSE(chart.CheckNeedSave());

    chart.Lower(Star(攻击Ⅱ));
    chart.Lower(Star(攻击Ⅰ));
    chart.Lower(Star(攻击Ⅰ));
    EXPECT_FALSE(chart.IsOpen(Star(攻击Ⅱ)));
    EXPECT_TRUE(chart.IsOpen(Star(基础攻击Ⅰ)));
    EXPECT_EQ(chart.GetGoldCost(), 140);
    GameParty::GainGold(139);
    EXPECT_FALSE(chart.Save());
    EXPECT_EQ(GameParty::StarPartyDic().at(攻击Ⅰ), 6);
    GameParty::GainGold(1);
    EXPECT_TRUE(chart.Save());
    EXPECT_EQ(GameParty::Gold(), 0);
}

TEST_F(StarChart, StarStonesWidenTheLineUp)
{
    BeginWith({});
    DebugTools::GiveItem("星石", 60);
    driver.Wait(3);
    ASSERT_TRUE(driver.Click("栏/星图"));
    KeepPicture("stars-empty");
    driver.Click("攻击Ⅰ");
    EXPECT_EQ(driver.Text("效果"), "攻击+0→+1\n当前等级：0");
    for (int i = 0; i < 3; i++)
        driver.Click("升级");
    driver.Click("攻击Ⅱ");
    EXPECT_EQ(driver.Text("条件"), "攻击Ⅰ等级达到5");
    driver.Click("升级");
    EXPECT_EQ(driver.Text("攻击Ⅱ/等级"), "0/2");
    driver.Click("出战人数Ⅰ");
    EXPECT_EQ(driver.Text("效果"), "出战人数+0→+1");
    driver.Click("升级");
    EXPECT_EQ(driver.Text("效果"), "出战人数+1");
    EXPECT_EQ(driver.Text("星点"), "54");
    driver.Click("基础攻击Ⅰ");
    KeepPicture("stars");

    Press({keyEscape, keyEscape});
    ASSERT_TRUE(driver.Shows("AlertCanvas"));
    driver.ClickText("取消");
    driver.Click("保存");
    EXPECT_EQ(Toast(), "保存成功！");
    driver.Click("重置");
    EXPECT_EQ(driver.Text("消耗"), "消耗：120/100");
    driver.Click("保存");
    driver.Click("关闭");
    driver.ClickText("确定");
    driver.Press('q');
    EXPECT_EQ(driver.Text("出战人数"), "出战人数：1/4");
}

TEST_F(StarChart, CanBeWorkedByKeysAlone)
{
    BeginWith({});
    GameParty::StartPoint() = 20;
    Press({'v', keyDown, keyReturn});
    EXPECT_EQ(driver.Text("星点"), "17");
    Press({keyBackspace});
    EXPECT_EQ(driver.Text("星点"), "20");
    Press({keyReturn, keyTab, keyReturn, 'v', 'v'});
    EXPECT_EQ(GameParty::GetMaxEmbattleCount(), 4);
    EXPECT_FALSE(driver.Shows("星图Canvas"));
}

TEST_F(StarChart, EnterRaisesAStarThatWasClicked)
{
    BeginWith({});
    GameParty::StartPoint() = 20;
    Press({'v'});
    driver.Click("攻击Ⅰ");
    Press({keyReturn});
    EXPECT_EQ(driver.Text("星点"), "19");
}

TEST_F(StarChart, TheArrowsReachEveryStar)
{
    BeginWith({});
    Press({'v', keyDown});
    std::vector<Control*> reached{Control::UnderKeys()};
    for (std::size_t i = 0; i < reached.size(); i++)
        for (const int key : {keyUp, keyDown, keyLeft, keyRight})
        {
            Control::PutKeysOn(reached[i]);
            driver.Press(key);
            if (std::ranges::find(reached, Control::UnderKeys()) == reached.end())
                reached.push_back(Control::UnderKeys());
        }
    for (const StarDiskIndex star : Members<StarDiskIndex>())
        EXPECT_TRUE(
            std::ranges::any_of(reached, [&](Control* at) { return at->Owner().name == NameOf(star); }))
            << NameOf(star);
}

} // namespace
