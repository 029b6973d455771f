#include "Label.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "npc/Town.h"
#include "state/PartyBag.h"
#include "state/PartyPurse.h"
#include "state/PartyTasks.h"
#include "tasks/screens/TaskTipsView.h"
#include "tasks/screens/TaskViewCanvas.h"

using enum GameTaskIndex;

namespace
{

class TaskLog : public Town
{
protected:
    TaskLog()
    {
        for (const GameTaskIndex index : {前往抚远镇, 祛除蝎毒, 黑风寨救人, 张铁匠_材料, 尉迟展_追捕强盗})
            GameParty::AcceptTask(MakeTask(index));
        const GameTaskPtr bounty = MakeTask(永安城_材料1);
        bounty->title = "收集木材";
        bounty->taskItems = {MakeItem(ItemIndex::木材, 8)};
        bounty->rewards = GameRewards{.gold = 120, .items = {MakeItem(ItemIndex::强化石_1, 3)}};
        GameParty::AcceptTask(bounty);
    }
    static std::vector<GameTaskIndex> Accepted()
    {
        std::vector<GameTaskIndex> tasks;
        for (const GameTaskPtr& task : GameParty::AcceptTasks())
            tasks.push_back(task->taskIndex);
        return tasks;
    }
};

TEST_F(TaskLog, ShowsWhatIsToBeDone)
{
    TaskViewCanvas::ShowTaskView();
    Look("log");
    EXPECT_EQ(driver.Text("任务名"), "前往抚远镇");
    EXPECT_FALSE(driver.Shows("放弃"));
    driver.ClickText("悬赏委托");
    driver.ClickText("【悬赏】收集木材");
    Look("bounty");
    EXPECT_EQ(driver.Text("任务名"), "收集木材");

    // Too early: it stays.
    driver.Click("提交");
    driver.Frames(2);
    EXPECT_EQ(GameParty::AcceptTasks().size(), 6u);
    GameParty::GainItem(ItemIndex::木材, 9);
    driver.Click("提交");
    EXPECT_TRUE(player.Finish(driver));
    EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::木材), 1);
    EXPECT_EQ(GameParty::Gold(), 120);
    EXPECT_EQ(driver.Text("任务名"), GameParty::GetAcceptTask(尉迟展_追捕强盗)->title.substr(0, 6) + "强盗");

    driver.Click("放弃");
    driver.ClickText("放弃");
    driver.Frames(2);
    EXPECT_EQ(Accepted(), (std::vector{前往抚远镇, 祛除蝎毒, 黑风寨救人, 张铁匠_材料}));
    driver.ClickText("已完成");
    EXPECT_TRUE(driver.Shows("空"));
    EXPECT_FALSE(driver.Shows("详情"));
}

TEST_F(TaskLog, IsSortedWithKeysAlone)
{
    constexpr int enter = 13, right = 275, left = 276, down = 274, escape = 27;
    int changes = 0;
    const auto listening = GameParty::taskChangeActions.Add([&] { changes++; });
    TaskViewCanvas::ShowTaskView();
    driver.Frames(2);
    // The first task leaves the tips; the hunt is no longer tracked, and goes to the top.
    for (const int key : {down, down, right, enter})
        driver.Press(key);
    Look("keys");
    EXPECT_FALSE(GameParty::AcceptTasks().front()->show);
    EXPECT_EQ(changes, 1);
    for (const int key : {down, down, down, down, left, enter, right, right, enter})
        driver.Press(key);
    EXPECT_EQ(Accepted(),
              (std::vector{尉迟展_追捕强盗, 前往抚远镇, 祛除蝎毒, 黑风寨救人, 张铁匠_材料, 永安城_材料1}));
    EXPECT_EQ(driver.Text("任务名"), "前往抚远镇");
    EXPECT_TRUE(GameParty::GetTrackTasks().empty());
    driver.Press(escape);
    EXPECT_FALSE(driver.Shows("任务列表Canvas"));
}

TEST_F(TaskLog, HasItsFirstTasksAtTheEdgeOfTheScene)
{
    GameParty::AcceptTasks().front()->show = false;
    stage::Object& scene = stage::Scenes::Root().AddChild("场景");
    scene.Add<TaskTipsView>();
    driver.Frames(2);
    Look("tips");
    const auto cards = [&](const char* part)
    {
        std::vector<std::string> texts;
        stage::BindObject(scene, "卡片")
            .ForEach(
                [&](stage::Object& object)
                {
                    if (object.name == part)
                        texts.push_back(object.Get<stage::Label>().Plain());
                });
        return texts;
    };
    EXPECT_EQ(cards("标题").size(), 3u);
    EXPECT_EQ(cards("标题").front(), "【主线】为顾梦瑶祛除蝎毒");
    GameParty::GainItem(ItemIndex::蝎尾, 4);
    EXPECT_TRUE(cards("提要").front().ends_with("蝎尾    4/10"));

    driver.Click("收放");
    driver.Click("收放"); // too early
    driver.Wait(1);
    EXPECT_FALSE(GameParty::ShowTaskTips());
    Look("no_tips");
    driver.Click("收放");
    EXPECT_TRUE(GameParty::ShowTaskTips());
}

} // namespace
