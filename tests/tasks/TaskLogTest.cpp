#include "Box.h"
#include "Canvas.h"
#include "Label.h"
#include "Pointer.h"
#include "TextBlock.h"
#include "config/Table.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/CityConfig.h"
#include "npc/Town.h"
#include "state/GameData.h"
#include "state/PartyBag.h"
#include "state/PartyPurse.h"
#include "state/PartyTasks.h"
#include "state/PartyTime.h"
#include "story/Deeds.h"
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
    KeepPicture("log");
    EXPECT_EQ(driver.Text("任务名"), "前往抚远镇");
    EXPECT_FALSE(driver.Shows("放弃"));
    driver.ClickText("悬赏委托");
    driver.ClickText("【悬赏】收集木材");
    KeepPicture("bounty");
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
    EXPECT_FALSE(driver.Shows("栏目")) << "over columns that aren't there";
    EXPECT_FALSE(driver.Shows("详情"));
}

TEST_F(TaskLog, AnErrandGoesWithItsClient)
{
    const GameTaskPtr errand = GameParty::GetAcceptTask(张铁匠_材料);
    const CityIndex home = std::exchange(errand->cityIndex, CityIndex::长安城);
    TaskViewCanvas::ShowTaskView();
    driver.ClickText("悬赏委托");
    EXPECT_EQ(driver.Text("来源"), "来源：" + CityConfig::GetCityName(home));
    EXPECT_EQ(errand->cityIndex, home);
}

TEST_F(TaskLog, StaysWithTheTaskThatIsReadWhileAnotherIsPaid)
{
    TaskViewCanvas::ShowTaskView();
    driver.ClickText("【悬赏】收集木材");
    GameParty::Complete(GameParty::GetAcceptTask(尉迟展_追捕强盗));
    driver.Frames(2);
    EXPECT_EQ(driver.Text("任务名"), "收集木材");
    GameParty::Complete(GameParty::GetAcceptTask(永安城_材料1));
    driver.Frames(2);
    EXPECT_NE(driver.Text("任务名"), "收集木材");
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
    KeepPicture("keys");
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

// What shows on the task tips, card after card.
std::vector<std::string> Cards(const char* part)
{
    std::vector<std::string> texts;
    stage::BindObject(stage::Scenes::Root(), "卡片")
        .ForEach(
            [&](stage::Object& object)
            {
                if (object.name == part && object.Showing())
                    texts.push_back(object.Get<stage::Label>().Plain());
            });
    return texts;
}

Script Please(CharacterIndex who)
{
    co_await Story::Say(who, "懂事！");
    Story::Favor(who, 200);
}

TEST_F(TaskLog, HasItsTasksAtTheEdgeOfTheScene)
{
    GameParty::AcceptTasks().front()->show = false;
    stage::Scenes::Root().AddChild("场景").Add<TaskTipsView>();
    driver.Frames(2);
    KeepPicture("tips");
    EXPECT_EQ(Cards("标题").size(), 5u);
    EXPECT_EQ(Cards("标题").front(), "【主线】为顾梦瑶祛除蝎毒");
    GameParty::GainItem(ItemIndex::蝎尾, 4);
    EXPECT_TRUE(Cards("提要").front().ends_with("蝎尾    4/10"));

    driver.Click("收放");
    driver.Click("收放"); // too early
    driver.Wait(1);
    EXPECT_FALSE(GameParty::ShowTaskTips());
    KeepPicture("no_tips");
    driver.Click("收放");
    EXPECT_TRUE(GameParty::ShowTaskTips());
}

// None of these changes goes through Story::Set, which retells the tasks.
TEST_F(TaskLog, FollowsTheDateTheBagAndFavour)
{
    GameParty::AcceptTasks().clear();
    for (const auto& [variable, value] : {std::pair(VariableIndex::进入抚远镇, 4),
                                          {VariableIndex::圣天教主线, 3},
                                          {VariableIndex::李小虎的木剑, 1}})
        GameData::SetVariable(variable, value);
    for (const GameTaskIndex index : {在抚远镇等消息, 圣天教之祸, 李小虎的木剑})
        GameParty::AcceptTask(MakeTask(index));
    stage::Scenes::Root().AddChild("场景").Add<TaskTipsView>();
    driver.Frames(2);
    const std::vector<std::string> before = Cards("提要");
    GameParty::TimeElapse(3 * GameParty::stepPerDay);
    driver.Frames(1);
    EXPECT_NE(Cards("提要").at(0).find("三天已经过了"), std::string::npos) << before.at(0);
    Tell(Please(CharacterIndex::胡长老));
    driver.Frames(1);
    EXPECT_NE(Cards("提要").at(1).find("已收足"), std::string::npos) << before.at(1);
    GameParty::GainItem(ItemIndex::木剑, 1);
    driver.Frames(1);
    EXPECT_NE(Cards("提要").at(2).find("交给李小虎"), std::string::npos) << before.at(2);

    GameParty::LoseItem(ItemIndex::木剑, 1);
    TaskViewCanvas::ShowTaskView();
    driver.ClickText("【支线】李小虎的剑");
    EXPECT_NE(driver.Text("说明").find("夏鹏云"), std::string::npos);
}

// The board has taken the notice down, so nobody would find out there.
TEST_F(TaskLog, SaysWhereABountyIsHandedIn)
{
    GameParty::AcceptTasks() = {GameParty::AcceptTasks().back()};
    GameParty::AcceptTask(MakeTask(永安城_装备));
    stage::Scenes::Root().AddChild("场景").Add<TaskTipsView>();
    driver.Frames(2);
    EXPECT_TRUE(Cards("提要").front().ends_with("木材    0/8"));
    EXPECT_TRUE(Cards("提要").back().ends_with("备好之后，到任务里提交。"));
    GameParty::GainItem(ItemIndex::木材, 8);
    EXPECT_TRUE(Cards("提要").front().ends_with("木材    8/8\n已经集齐，到任务里提交。"));
}

TEST_F(TaskLog, LeafsThroughManyTipsWhileTheStoryStays)
{
    GameParty::AcceptTasks().clear();
    for (const GameTaskIndex index : {藏宝图任务, 藏宝图任务, 张铁匠_食物, 蒋三财_棋谱, 冯雅兰_送信, 祛除蝎毒,
                                      胡忠_解毒, 贾衡_花草, 范良_食物, 樊大厨_木材})
        GameParty::AcceptTasks().push_back(MakeTask(index));
    const std::string story = "【主线】为顾梦瑶祛除蝎毒";
    stage::Object& roomy = stage::Scenes::Root().AddChild("场景");
    roomy.Add<TaskTipsView>(TipsPlace{.room = 3000});
    std::vector<std::string> all = Cards("标题"), seen;
    std::erase(all, story);
    roomy.Destroy();

    stage::Scenes::Root().AddChild("场景").Add<TaskTipsView>(TipsPlace{.room = 515});
    for (int page = 0; page < 9 && seen.size() < all.size(); ++page)
    {
        driver.Frames(2);
        KeepPicture("page" + std::to_string(page));
        std::vector<std::string> titles = Cards("标题");
        EXPECT_EQ(std::erase(titles, story), 1u) << "page " << page;
        seen.insert(seen.end(), titles.begin(), titles.end());
        driver.PointAt("提示板");
        for (int i = 0; i < 4; ++i)
            driver.Wheel(-0.25f); // as a touchpad does
    }
    EXPECT_EQ(seen, all);
    // The last page is short, and beside its words lies the land.
    const stage::Box &paper = driver.Find("提示板")->Get<stage::Box>(),
                     &words = driver.Find("提示板/卡片")->Children().back()->Get<stage::Box>();
    const auto atFoot = [](const stage::Box& box, float above)
    {
        return stage::Canvas::ToWindow(stage::Vec2(box.SceneCentre()) -
                                       stage::Vec2{0, box.Size().y / 2 - above});
    };
    EXPECT_GT(atFoot(words, 0).y, atFoot(paper, 60).y);
    EXPECT_TRUE(stage::Pointer::At(atFoot(words, 10)));
    EXPECT_FALSE(stage::Pointer::At(atFoot(paper, 10)));
    driver.Click("翻页");
    EXPECT_EQ(Cards("标题").front(), all.front()) << "after the last page comes the first";
    GameParty::AcceptTask(MakeTask(黑风寨救人));
    EXPECT_EQ(Cards("标题").back(), "【支线】黑风寨救人");
    std::ranges::rotate(GameParty::AcceptTasks(), GameParty::AcceptTasks().end() - 1);
    GameParty::SendTaskChangeAction();
    EXPECT_EQ(Cards("标题").front(), "【支线】黑风寨救人")
        << "whatever is put before the others is seen there";
}

struct Home
{
    CityIndex place{};
    std::vector<CharacterIndex> who;
};

bool Names(const std::string& text, CityIndex place)
{
    std::string name = CityConfig::GetCityName(place);
    if (const std::string city = "城"; name.ends_with(city))
        name.resize(name.size() - city.size());
    return text.find(name) != text.npos;
}

// Whoever comes back after a month has nothing but the log and the map. It names towns, not the sects in
// them.
TEST_F(Town, TheLogNamesAPlaceOfTheMapForEachTask)
{
    const auto homes = ReadTable<Home>(
        "city_people", {{"place", &Home::place}, {"who", &Home::who}, {"when"}, {"memberToo"}});
    constexpr GameTaskIndex beforeTheGates[] = {找萧凌云谈话, 送顾梦瑶下山};

    for (int progress = 0; progress < 15; progress++)
    {
        for (const VariableIndex variable : Members<VariableIndex>())
            GameData::SetVariable(variable, progress);
        for (const GameTaskIndex index : Members<GameTaskIndex>())
        {
            const GameTask task(index);
            if (task.IsRandomTask() || task.title.empty() || std::ranges::count(beforeTheGates, index) > 0)
                continue;
            stage::TextBlock log;
            log.SetText(task.discription);
            const auto leadsTo = [&task, text = log.Plain()](const Home& home)
            {
                return Names(text, home.place) &&
                       (!task.eventCharacter ||
                        std::ranges::count(home.who, task.eventCharacter->character) > 0);
            };
            EXPECT_TRUE(std::ranges::any_of(homes, leadsTo))
                << NameOf(index) << " at " << progress << ": " << log.Plain();
        }
    }
}

} // namespace
