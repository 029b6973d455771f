#include "Box.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "state/PartyBag.h"
#include "tasks/GameTask.h"
#include "world/Walking.h"
#include "world/events/SecretPlaceEntry.h"
#include "world/screens/ConveyCanvas.h"

using enum GameTaskIndex;

namespace
{

using Travel = Walking;

TEST_F(Travel, TheTipsLeadFromTheSectToTheFirstCity)
{
    GameParty::AcceptTask(MakeTask(找萧凌云谈话));
    driver.Frames(2);
    KeepPicture("sect_tips");
    EXPECT_TRUE(driver.Text("卡片").starts_with("【主线】"));
    GameParty::CompleteTask(找萧凌云谈话);
    Story::Set(VariableIndex::灵汐派下山, 1);
    driver.Click("离开");
    Arrive();
    ASSERT_TRUE(player.Finish(driver));
    driver.Wait(3);
    KeepPicture("road_tips");
    EXPECT_EQ(driver.Text("卡片"), "【主线】前往永安城");
    ASSERT_TRUE(walker.WalkTo({45, -22}));
    ASSERT_TRUE(player.Finish(driver));
    EXPECT_EQ(GameParty::CityIndex(), CityIndex::永安城);
    driver.Wait(3);
    KeepPicture("first_city");
}

TEST_F(Travel, ManyTipsLeaveTheSignsOfATownFreeAndComeIntoADungeonOnRequest)
{
    for (const GameTaskIndex task : {黑风寨救人, 落花有意流水无情, 加固魔渊封印, 帮宁婆婆收集材料,
                                     小女孩的心愿, 李小虎的木剑, 狩猎雪狼王, 前往长安})
        GameParty::AcceptTask(MakeTask(task));
    GameParty::CityIndex() = CityIndex::永安城;
    GameParty::GotoCurrentScence();
    Arrive();
    ASSERT_TRUE(player.Finish(driver));
    KeepPicture("town_many_tips");
    for (const char* control :
         {"离开", "收放", "翻页", "药店", "酒楼", "声望阁", "杂货店", "锻造坊", "悬赏榜"})
        EXPECT_TRUE(driver.Reachable(control)) << control;

    const auto rightEdge = []
    {
        const auto& cards = stage::Bind<stage::Box>(stage::Scenes::Root(), "卡片");
        return cards.SceneCentre().x + cards.Size().x / 2;
    };
    const float shown = rightEdge();
    Story::Set(VariableIndex::副本提示, 1);
    SecretPlaceEntry::LoadSecretPlaceScene(SecretPlaceIndex::关外_山寨);
    Arrive();
    KeepPicture("dungeon_no_tips");
    EXPECT_GT(rightEdge(), shown);
    ASSERT_TRUE(driver.Click("收放"));
    driver.Wait(1);
    KeepPicture("dungeon_tips");
    EXPECT_EQ(rightEdge(), shown);
    driver.Click("收放");
    EXPECT_TRUE(GameParty::ShowTaskTips());
}

TEST_F(Travel, CostsACharmAndLeadsOnlyToKnownPlaces)
{
    StandOn({50, -15});
    GameParty::ExploredCity() = {CityIndex::灵汐派, CityIndex::平安村, CityIndex::长安城, CityIndex::青丘宫};
    GameParty::LoseItem(ItemIndex::传送符, GameParty::GetCountOfItem(ItemIndex::传送符));
    driver.Press('y');
    ASSERT_TRUE(driver.ClickText("平安村"));
    EXPECT_EQ(Toast(), "缺少传送符，无法进行传送！");
    driver.Press('y');
    EXPECT_FALSE(driver.Shows("传送Canvas"));

    GameParty::GainItem(ItemIndex::传送符, 2);
    MakeItem(ItemIndex::传送符)->Use(nullptr, {});
    driver.Wait(4);
    ASSERT_TRUE(driver.ClickText("？？？"));
    EXPECT_EQ(Toast(), "未到达过的地点无法进行传送！");
    driver.ClickText("平安村");
    Arrive();
    ASSERT_TRUE(player.Finish(driver));
    EXPECT_EQ(GameParty::CityIndex(), CityIndex::平安村);

    driver.Wait(4);
    ASSERT_TRUE(driver.Click("传送"));
    KeepPicture("travel");
    driver.ClickText("平安村");
    EXPECT_EQ(Toast(), "当前正在平安村中，无需传送！");
    EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::传送符), 1);
}

TEST_F(Travel, SomeTasksMustBeWalked)
{
    const auto mayGo = []
    {
        return ConveyCanvas::CheckConveyEnable(CityIndex::永安城);
    };
    EXPECT_TRUE(mayGo());
    GameParty::AcceptTask(MakeTask(钱巧莹的生活物资));
    EXPECT_FALSE(mayGo());
    GameParty::AcceptTask(MakeTask(落霞山庄运货));
    for (const int state : {0, 1, 3, 4})
    {
        Story::Set(VariableIndex::落霞山庄运货, state);
        EXPECT_EQ(mayGo(), state == 0 || state == 4);
    }
}

} // namespace
