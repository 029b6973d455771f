#include "tasks/Bounties.h"
#include "Input.h"
#include "Label.h"
#include "config/names/EnemyGrade.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/registries/CityConfig.h"
#include "state/DebugTools.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "tasks/EquipmentOrder.h"
#include "tasks/RewardTaskMgr.h"
#include "tasks/TaskRewards.h"
#include "world/Land.h"
#include "world/Walking.h"
#include "world/screens/EventSpriteObject.h"
#include "world/screens/TrackArrowManager.h"

#include <cmath>
#include <numbers>

using enum GameTaskIndex;

namespace
{

class Bounty : public Walking
{
protected:
    Bounty() { Story::Set(VariableIndex::进入永安城, 2); }

    void Enter(CityIndex city)
    {
        GameParty::CityIndex() = city;
        GameParty::RegionIndex() = 0;
        GameParty::GotoCurrentScence();
        Arrive();
        ASSERT_TRUE(player.Finish(driver));
    }
    std::string Plain(const std::string& text)
    {
        auto& label = stage::Scenes::Root().AddChild("字").Add<stage::Label>();
        label.Owner().SetActive(false);
        label.SetText(text);
        return label.Plain();
    }
    // The direction of each arrow that is seen, in degrees from straight down.
    static std::vector<float> Arrows()
    {
        std::vector<float> turns;
        for (const auto& arrow : stage::BindObject(Avatar().Owner(), "TrackArrowManager").Children())
            if (const stage::Object& needle = stage::BindObject(*arrow, "针");
                arrow->Active() && needle.Active())
                turns.push_back(needle.euler.z);
        return turns;
    }
    // Of the arrows whose names can be read.
    static std::vector<std::string> Names()
    {
        std::vector<std::string> names;
        for (const auto& arrow : stage::BindObject(Avatar().Owner(), "TrackArrowManager").Children())
            if (arrow->Active() && stage::BindObject(*arrow, "名").Active())
                names.push_back(arrow->Get<TrackArrow>().Title());
        return names;
    }
    // Steps into the foes of a task from a tile beside them, and wins.
    void Beat(const GameTask& task)
    {
        const GridPos lair = task.gameEvent->pos;
        for (const auto& [key, step] :
             {std::pair{'w', GridPos{0, 1}}, {'s', {0, -1}}, {'d', {1, 0}}, {'a', {-1, 0}}})
            if (Land::Get().CanStand(lair - step, false))
            {
                StandAloneOn(lair - step);
                KeepPicture("lair");
                stage::Input::FeedKey(key, true);
                driver.Frames(1);
                stage::Input::FeedKey(key, false);
                break;
            }
        ASSERT_TRUE(player.Finish(driver));
    }
    static GameTaskList& Board() { return RewardTaskMgr::taskDic[CityIndex::永安城]; }
};

TEST_F(Bounty, BoardsAreTheSameAfterLoadingAndNewAfterFiveDays)
{
    const auto told = []
    {
        std::vector<std::string> notices;
        for (const auto& [city, board] : RewardTaskMgr::taskDic)
            for (const GameTaskPtr& task : board)
            {
                EXPECT_EQ(task->cityIndex, city);
                notices.push_back(task->title + task->discription + task->GetDifficultyColorString() +
                                  GameItem::GetItemsString(task->taskItems) +
                                  GameItem::GetItemsString(task->rewards->items) +
                                  std::to_string(task->rewards->gold + task->rewards->prestige));
            }
        return notices;
    };
    const std::vector<std::string> before = told();
    EXPECT_GE(before.size(), 16u * 9);
    GameParty::TemporarySave();
    GameParty::TemporaryLoad(false);
    EXPECT_EQ(told(), before);

    ASSERT_TRUE(RewardTaskMgr::Accept(CityIndex::永安城, Board().front()));
    GameParty::TimeElapse(5 * GameParty::stepPerDay);
    EXPECT_EQ(Board().size(), 9u);
    EXPECT_NE(told(), before);
    EXPECT_EQ(GameParty::GetRewardTasks().size(), 1u);
    EXPECT_TRUE(RewardTaskMgr::GetCityRewardTasks(CityIndex::平安村).empty());
}

TEST_F(Bounty, EveryCityHasEveryKindAndRoomForItsHunts)
{
    using Kind = Bounties::Kind;
    for (const auto& [city, board] : RewardTaskMgr::taskDic)
        for (int number = 0; number < 8 * 10; number++)
        {
            const Kind kind{number % 8};
            const GameTaskPtr task = MakeTask(*Bounties::IndexOf(city, kind));
            SCOPED_TRACE(NameOf(task->taskIndex));
            EXPECT_EQ(task->rewards->gold == 0, kind <= Kind::Leader);
            EXPECT_EQ(task->rewards->prestige == 0, kind == Kind::Equipment);
            EXPECT_EQ(task->rewards->items.size(), 1u);
            EXPECT_EQ(task->taskItems.size(), kind >= Kind::Materials1 ? 1u : 0u);
            EXPECT_TRUE(kind != Kind::Equipment ||
                        EquipmentOrder(task->subType).level == CityConfig::GetCityLevel(city));
            ASSERT_TRUE(task->CreateGameEvent());
            EXPECT_EQ(task->canTrack, kind <= Kind::Leader);
        }
    const int prestige = MakeTask(幽州城_BOSS敌人)->rewards->prestige;
    EXPECT_TRUE(prestige >= 500 && prestige <= 700) << prestige;

    int emptyHanded = 0;
    for (int i = 0; i < 1000; i++)
        emptyHanded += !TaskRewards::GetRewardItem(CityIndex::茅草屋, 1);
    EXPECT_NEAR(emptyHanded, 400, 60);
}

TEST_F(Bounty, NoticesSayWhatIsWanted)
{
    const auto told = [&](GameTaskIndex index, GameEventType foes, int subType)
    {
        const GameTaskPtr task = MakeTask(index);
        task->eventType = foes;
        task->subType = subType;
        task->Loaded();
        return Plain(task->title + "|" + task->discription);
    };
    EXPECT_EQ(told(永安城_普通敌人, GameEventType::野猪_魔, 2),
              "剿灭魔化·野猪|永安城附近出现魔化·野猪作乱，请尽快前去剿灭！");
    EXPECT_EQ(told(长安城_BOSS敌人, GameEventType::鼠妖王, 1),
              "剿灭鼠妖王|长安城附近出现了令人闻风丧胆的鼠妖王作乱，请有能力的侠士前往将其剿灭！");
    EXPECT_TRUE(told(泾阳城_BOSS敌人, GameEventType::石巨人BOSS_魔, 1).starts_with("剿灭魔化·青石妖王|"));
    EXPECT_TRUE(told(洛阳城_BOSS敌人, GameEventType::邪派长老_魔, 1).starts_with("剿灭邪派长老|"))
        << "only his men are possessed";
    EXPECT_EQ(told(洛阳城_装备, GameEventType::Null, 34262),
              "收集武器或副手|收集两件三阶橙色及以上品质的武器或副手。");
}

TEST_F(Bounty, RenownBringsMoreHunts)
{
    for (const auto& [level, minions, elites] :
         {std::tuple{3, 100, 30}, {4, 130, 30}, {5, 150, 30}, {6, 150, 39}, {7, 150, 45}})
    {
        GameParty::partyData->prestigeLevel = level;
        EXPECT_EQ(RewardTaskMgr::GetAdjustWeight(100, EnemyGrade::Minion), minions);
        EXPECT_EQ(RewardTaskMgr::GetAdjustWeight(30, EnemyGrade::Elite), elites);
    }
}

TEST_F(Bounty, OneWithoutRoomStaysOnTheBoard)
{
    const GameTaskPtr task = Board().front() = MakeTask(永安城_普通敌人);
    task->cityIndex = CityIndex::平安村;
    EXPECT_FALSE(RewardTaskMgr::Accept(CityIndex::永安城, task));
    EXPECT_EQ(Toast(), "悬赏任务初始化失败！");
    EXPECT_EQ(Board().front(), task);
    EXPECT_FALSE(task->gameEvent);
}

TEST_F(Bounty, AnOrderIsPaidOnlyForItsPieces)
{
    const GameTaskPtr task = MakeTask(永安城_装备);
    GameParty::AcceptTask(task);
    GameParty::ItemList().clear();
    const auto handIn = [&](int code)
    {
        task->subType = code;
        GameTask::ProcessTask(task).Start();
        EXPECT_TRUE(player.Finish(driver));
        return task->complete;
    };
    GameParty::GainItem(ItemIndex::狼牙指环, 1);
    EXPECT_FALSE(handIn(11052));
    EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::狼牙指环), 1);
    const int gold = GameParty::Gold();
    EXPECT_TRUE(handIn(11051));
    EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::狼牙指环), 0);
    EXPECT_EQ(GameParty::Gold(), gold + task->rewards->gold);
}

TEST_F(Bounty, IsTakenHuntedAndPaid)
{
    Enter(CityIndex::永安城);
    const GameTaskPtr hunt = Board().front() = MakeTask(永安城_普通敌人), next = Board()[1];
    ASSERT_TRUE(driver.Click("悬赏榜"));
    driver.Frames(3);
    KeepPicture("board");
    EXPECT_EQ(driver.Text("刷新"), "5天后刷新");
    EXPECT_FALSE(driver.Shows("提交"));
    driver.Click("领取");
    EXPECT_EQ(driver.Text("任务名"), Plain(next->title));
    KeepPicture("board_next");
    driver.Click("领取");
    EXPECT_EQ(GameParty::GetRewardTasks(), (GameTaskList{hunt, next}));
    EXPECT_EQ(Board().size(), 7u);
    ASSERT_TRUE(driver.Click("关闭"));
    KeepPicture("city_tips");
    driver.Click("离开");
    Arrive();
    KeepPicture("arrow");

    const GridPos goal = hunt->gameEvent->pos, way = goal - GameParty::Pos();
    ASSERT_FALSE(Arrows().empty());
    const float turn = Arrows().front() * std::numbers::pi_v<float> / 180;
    const auto distance = static_cast<float>(std::hypot(way.x, way.y));
    EXPECT_NEAR(std::sin(turn) * distance, way.x, 0.1);
    EXPECT_NEAR(-std::cos(turn) * distance, way.y, 0.1);

    const std::size_t arrows = Arrows().size();
    const int prestige = GameParty::Prestige();
    Beat(*hunt);
    driver.Wait(3);
    KeepPicture("paid");
    ASSERT_TRUE(player.Finish(driver));
    EXPECT_TRUE(hunt->complete);
    EXPECT_EQ(GameParty::Prestige(), prestige + hunt->rewards->prestige);
    EXPECT_EQ(Arrows().size(), arrows - 1);
    EXPECT_FALSE(GameEventManager::GetTaskEvent(goal));
}

TEST_F(Bounty, TheOddsOverItsFoesFollowTheParty)
{
    const GameTaskPtr hunt = MakeTask(永安城_BOSS敌人);
    ASSERT_TRUE(GameParty::AcceptTask(hunt));
    StandAloneOn(hunt->gameEvent->pos - GridPos{2, 0});
    const auto isSaid = [&](const std::string& verdict)
    {
        const auto& foes = dynamic_cast<const EventSpriteObject&>(*hunt->gameEvent->spriteObj);
        return foes.Title().find(verdict) != std::string::npos;
    };
    EXPECT_TRUE(isSaid("凶多吉少"));
    DebugTools::SetLevel(100);
    driver.Wait(0.5f);
    EXPECT_TRUE(isSaid("手到擒来"));
}

TEST_F(Bounty, OfHuntsAlikeOnlyTheNearestIsNamed)
{
    for (const GameTaskIndex index : {永安城_普通敌人, 永安城_BOSS敌人, 永安城_精英敌人})
    {
        const GameTaskPtr hunt = MakeTask(index);
        hunt->title = index == 永安城_精英敌人 ? "清剿山寨" : "驱赶野猪";
        ASSERT_TRUE(GameParty::AcceptTask(hunt));
    }
    StandAloneOn({-40, -20});
    driver.Frames(2);
    EXPECT_EQ(Arrows().size(), 3u);
    std::vector<std::string> names = Names();
    std::ranges::sort(names);
    EXPECT_EQ(names, (std::vector<std::string>{"清剿山寨", "驱赶野猪"}));
}

TEST_F(Bounty, GoalsThatLieTheSameWayAreBothNamedBesideTheNeedle)
{
    StandAloneOn({-40, -20});
    for (const GameTaskIndex index : {永安城_普通敌人, 永安城_精英敌人})
    {
        const GameTaskPtr hunt = MakeTask(index);
        ASSERT_TRUE(GameParty::AcceptTask(hunt));
        hunt->gameEvent->pos = GameParty::Pos() - GridPos{index == 永安城_精英敌人 ? 30 : 20, 0};
    }
    driver.Frames(2);
    KeepPicture("same_way");
    ASSERT_EQ(Names().size(), 2u);
    std::vector<float> distances;
    for (const auto& arrow : stage::BindObject(Avatar().Owner(), "TrackArrowManager").Children())
        distances.push_back(stage::Vec2(stage::BindObject(*arrow, "名").position).Length());
    EXPECT_NEAR(distances[0], distances[1], 1);
}

TEST_F(Bounty, OutlawsOfAnErrandAreHuntedTooAndGoWhenItIsGivenUp)
{
    const GameTaskPtr errand = MakeTask(尉迟展_追捕强盗), dropped = MakeTask(永安城_精英敌人);
    StandOn(*CityConfig::GetCityPos(CityIndex::永安城));
    ASSERT_TRUE(GameParty::AcceptTask(errand) && GameParty::AcceptTask(dropped));
    EXPECT_EQ(Arrows().size(), 2u);
    GameParty::GiveUpRandomTask(dropped);
    EXPECT_TRUE(GameEventManager::checkPassable(dropped->gameEvent->pos));

    Beat(*errand);
    driver.Wait(3);
    ASSERT_TRUE(player.Finish(driver));
    EXPECT_EQ(errand->stepIndex, 1);
    EXPECT_TRUE(Arrows().empty());
}

} // namespace
