#include "Camera.h"
#include "Scenes.h"
#include "Sprite.h"
#include "battle/BattleGrid.h"
#include "battle/BattleManager.h"
#include "config/SystemConfig.h"
#include "config/names/CityIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/MapFixedEventType.h"
#include "config/names/SceneIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/VariableIndex.h"
#include "dungeon/SecretPlaceData.h"
#include "foundation/CommonTools.h"
#include "foundation/telling/EventCallback.h"
#include "foundation/views/LoadingCanvas.h"
#include "foundation/views/ToastManager.h"
#include "npc/Town.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "state/progress/StatisticsData.h"
#include "state/saves/SaveData.h"
#include "story/Deeds.h"
#include "tasks/GameTask.h"
#include "world/Land.h"
#include "world/WorldMapItem.h"
#include "world/events/CityEntry.h"
#include "world/events/EventSprite.h"
#include "world/events/GameEventManager.h"
#include "world/events/MapRefreshEvent.h"
#include "world/events/RandomEventMgr.h"
#include "world/screens/EventLayer.h"

#include <future>
#include <set>

namespace
{

using Registry = GameEventManager;
using Met = Registry::Met;
using Story::Get, Story::Set;

// The map's scene with nothing in it but its events, and a camera over the party.
class BareMap : public stage::Component
{
    void OnMade() override
    {
        eye = &Owner().AddChild("眼");
        eye->Add<stage::Camera>().halfHeight = 8.4f;
        OnFrame();
    }
    void OnStart() override
    {
        Owner().AddChild("事件").Add<EventLayer>().StartLoadEvent();
        LoadingCanvas::LoadingEnd();
        EventCallback::RunSlot(EventCallback::worldSenceCallback);
    }
    void OnFrame() override { eye->position = WorldMapItem::GetPosWithTilemapLocation(GameParty::Pos()); }

    stage::Object* eye = nullptr;
};

class MapEvents : public Town
{
protected:
    MapEvents()
    {
        stage::Scenes::Describe(static_cast<int>(SceneIndex::WorldMapScene),
                                {"BareMap", [](stage::Object& root)
                                 {
                                     root.AddChild("地图").Add<BareMap>();
                                 }});
        for (const SceneIndex inside : {SceneIndex::CityScene, SceneIndex::SecretPlaceScene})
            stage::Scenes::Describe(static_cast<int>(inside), {"Inside", [](stage::Object&) {}});
        Registry::LoadSaveData({}, {});
        MapFixedEvent::mapEventDatas.clear();
        MapRefreshEvent::mapEventRefreshDatas.clear();
        GameParty::partyData->stamina = 50;
        GameParty::partyData->time = 1;
    }
    ~MapEvents() override { Registry::LoadSaveData({}, {}); }

    void Arrive(GridPos pos)
    {
        GameParty::SetSecretPlaceData(nullptr);
        GameParty::CityIndex() = CityIndex::Null;
        GameParty::Pos() = pos;
        GameParty::GotoScene(SceneIndex::WorldMapScene);
        driver.WaitFor(stage::Scenes::Settled);
        driver.Frames(2);
    }
    // Plays what is on the tile to its end.
    Met Meet(GridPos pos, std::vector<std::string> answers = {})
    {
        player.answers = std::move(answers);
        const Met met = Registry::TriggerAt(pos);
        EXPECT_TRUE(player.Finish(driver));
        return met;
    }
    // On an empty tile, with the party south of it.
    GameEventPtr Put(GameEventType type)
    {
        Arrive(lawn + south);
        const GameEventPtr event = Registry::CreateGameEvent(lawn, type, 0);
        driver.Frames(1);
        return event;
    }
    // Goes into a place whose scene takes so many seconds to load.
    void LeaveSlowly(float seconds)
    {
        std::promise<void> read;
        stage::Scenes::Describe(static_cast<int>(SceneIndex::CityScene), {"Inside", [](stage::Object&) {},
                                                                          [comes = read.get_future().share()]
                                                                          {
                                                                              comes.wait();
                                                                          }});
        GameParty::GotoScene(SceneIndex::CityScene);
        driver.Wait(seconds);
        read.set_value();
        driver.WaitFor(stage::Scenes::Settled);
    }
    // Its foe on the lawn has just been beaten.
    static GameTaskPtr AcceptHunt()
    {
        const GameTaskPtr hunt = MakeTask(GameTaskIndex::永安城_普通敌人);
        hunt->rewards = GameRewards{.gold = 77};
        hunt->gameEvent = std::make_shared<GameEvent>(lawn, GameEventType::野猪);
        hunt->gameEvent->gameTask = *hunt;
        hunt->gameEvent->willRemove = true;
        GameParty::AcceptTasks().push_back(hunt);
        return hunt;
    }
    static GridPos PosOf(MapFixedEventType type)
    {
        return std::ranges::find(Land::Get().fixedEvents, type, &Land::Fixed::index)->pos;
    }
    static GridPos PosOf(CityIndex city)
    {
        return std::ranges::find(Land::Get().places, city, &Land::Place::index)->pos;
    }
    static bool IsIn(SceneIndex scene) { return stage::Scenes::Current() == static_cast<int>(scene); }

    static constexpr GridPos lawn{-100, 0}, south{0, -1};
};

TEST_F(MapEvents, AreasFillFreeTilesAndTopUpWhenTheirTimeHasCome)
{
    Arrive({55, -8});
    const auto& areas = Land::Get().areas;
    std::set<GridPos> taken;
    for (std::size_t i = 0; i < areas.size(); i++)
    {
        const GameEventList& events = Registry::GetSubRandomEventList(static_cast<int>(i));
        EXPECT_GE(std::ssize(events), areas[i].special ? 0 : areas[i].minEventCount) << areas[i].name;
        EXPECT_LE(std::ssize(events), areas[i].special ? 0 : areas[i].maxEventCount) << areas[i].name;
        for (const GameEventPtr& event : events)
        {
            EXPECT_TRUE(taken.insert(event->pos).second);
            EXPECT_TRUE(areas[i].rect.Contains(WorldMapItem::GetPosWithTilemapLocation(event->pos)));
            EXPECT_TRUE(Land::Get().CanStand(event->pos, areas[i].canOnRiver));
            for (const GridPos near : RandomEventMgr::GetAdjacentPos(event->pos))
                EXPECT_EQ(Registry::GetFixedEvent(near), nullptr);
        }
    }
    EXPECT_TRUE(RandomEventMgr::FindEmptyPos({53, -10, 5, 5}).empty()) << "these are near the party";

    while (!Registry::randomEventList[0].empty())
        Registry::RemoveGameEvent(Registry::randomEventList[0].front());
    GameParty::partyData->time += Registry::radnomRefreshData[0].refreshTime - 1;
    Registry::TimeUpdate();
    EXPECT_TRUE(Registry::randomEventList[0].empty());
    GameParty::partyData->time++;
    Set(VariableIndex::魔劫降临主线, 2);
    Registry::TimeUpdate();
    EXPECT_FALSE(Registry::randomEventList[0].empty());
    EXPECT_GT(Registry::MiniMapMarks().size(), 20u) << "the calamity has woken its areas";
}

TEST_F(MapEvents, TheLargeMapMarksWhomATaskHunts)
{
    const auto hunted = []
    {
        std::vector<GridPos> tiles;
        for (const MiniMapMark& mark : Registry::MiniMapMarks())
            if (mark.taskFlag)
                tiles.push_back(mark.pos);
        return tiles;
    };
    Set(VariableIndex::陆鼎天坐标x, lawn.x);
    Set(VariableIndex::陆鼎天坐标y, lawn.y);
    Arrive({55, -8});
    EXPECT_EQ(hunted(), std::vector<GridPos>());
    Story::Accept(GameTaskIndex::追杀陆鼎天);
    Arrive({55, -8});
    EXPECT_EQ(hunted(), std::vector{lawn});
}

TEST_F(MapEvents, AFindIsTakenOnItsTileAndAChestFromBesideIt)
{
    const GameEventPtr find = Put(GameEventType::金钱_5);
    EXPECT_TRUE(Registry::checkPassable(lawn));
    EXPECT_EQ(Meet(lawn), Met::Nothing);
    GameParty::Pos() = lawn;
    EXPECT_EQ(Meet(lawn), Met::Stopping);
    EXPECT_GE(GameParty::Gold(), 100);
    EXPECT_FALSE(find->spriteObj);

    const GameEventPtr chest = Put(GameEventType::宝箱_1_1);
    EXPECT_EQ(stage::Bind<stage::Sprite>(chest->spriteObj->Owner(), "图").picture,
              stage::Pictures::Load("UIResource/地图事件/宝箱"));
    EXPECT_FALSE(Registry::checkPassable(lawn));
    EXPECT_EQ(Meet(lawn), Met::Stopping);
    EXPECT_EQ(GameParty::StatisticsData().randomEventCount, 2);
    EXPECT_TRUE(Registry::GetGameEventList(lawn).empty());
}

TEST_F(MapEvents, WhatHasNoStoryLetsThePartyGo)
{
    for (const GameEventType type : {GameEventType::庞文元_采药, GameEventType::分界线_魔界裂缝})
    {
        const GameEventPtr event = Put(type);
        EXPECT_EQ(Meet(lawn), Met::Stopping);
        EXPECT_EQ(Registry::GetGameEventList(lawn).size(), 1u);
        Registry::RemoveGameEvent(event);
    }
}

TEST_F(MapEvents, FoesStayUntilTheyAreBeatenAndDieWhenTheMapIsBack)
{
    const GameEventPtr boar = Put(GameEventType::野猪);
    Meet(lawn);
    EXPECT_TRUE(player.fights.empty()) << "the hero picks no fight on his first walk";

    Set(VariableIndex::进入永安城, 1);
    player.wins = false;
    Meet(lawn);
    EXPECT_TRUE(boar->isActive() && boar->spriteObj);
    EXPECT_EQ(GameParty::Time(), 1);

    player.wins = true;
    Meet(lawn);
    EXPECT_EQ(player.fights.size(), 2u);
    EXPECT_EQ(GameParty::Time(), 21);
    EXPECT_TRUE(boar->spriteObj);
    EXPECT_TRUE(Registry::checkPassable(lawn));
    EXPECT_EQ(Meet(lawn), Met::Nothing);
    driver.Wait(1.5f);
    EXPECT_FALSE(boar->spriteObj);
    EXPECT_TRUE(Registry::GetGameEventList(lawn).empty());
}

TEST_F(MapEvents, WhoeverBeatsOthersLikeTheHuntedHearsOfItOnceForEachHunt)
{
    using enum GameEventType;
    const GameTaskList hunts{AcceptHunt(), AcceptHunt()};
    for (const GameTaskPtr& hunt : hunts)
    {
        hunt->gameEvent = std::make_shared<GameEvent>(lawn + south + south, hunt == hunts[0] ? 野猪 : 强盗);
        hunt->gameEvent->gameTask = *hunt;
    }
    GameParty::AddTrackTask(hunts[0]);
    Set(VariableIndex::进入永安城, 1);
    player.wins = true;
    std::vector<std::string> heard;
    for (const GameEventType type : {野猪, 强盗, 野猪})
    {
        Put(type);
        Meet(lawn);
        driver.Wait(1);
        heard.push_back(ToastManager::Words());
        driver.Wait(8);
    }
    EXPECT_EQ(heard, (std::vector<std::string>{"要找的不是这一拨，红箭指的才是！",
                                               "要找的不是这一拨，到任务里勾上「追踪」，红箭会指路！", ""}));
    EXPECT_EQ(GameParty::AcceptTasks(), hunts);
}

TEST_F(MapEvents, TheGoalOfATaskAdvancesItOnce)
{
    const auto task = std::make_shared<GameTask>();
    task->taskIndex = GameTaskIndex::藏宝图任务;
    task->rewards = GameRewards{.gold = 77};
    task->gameEvent = std::make_shared<GameEvent>(lawn, GameEventType::藏宝图任务);
    task->gameEvent->gameTask = *task;
    const GameEventPtr spot = task->gameEvent;
    GameParty::AcceptTasks().push_back(task);
    Arrive(lawn + south);
    EXPECT_TRUE(spot->spriteObj);
    Meet(lawn);
    EXPECT_EQ(GameParty::Gold(), 77);
    EXPECT_TRUE(GameParty::AcceptTasks().empty());
    EXPECT_FALSE(spot->spriteObj);
}

TEST_F(MapEvents, AHuntIsPaidOnceAndSeenToBeHoweverThePartyHurriesOn)
{
    const GameTaskPtr hunt = AcceptHunt();
    Arrive(lawn + south);
    ASSERT_TRUE(hunt->gameEvent->spriteObj->IsPlaying());
    LeaveSlowly(1.5f);
    EXPECT_EQ(GameParty::Gold(), 0) << "nobody would see what for";

    for (int visit = 0; visit < 2; visit++)
    {
        Arrive(lawn + south);
        driver.Wait(1.5f);
        EXPECT_EQ(driver.Shows("EventDisplayView"), visit == 0);
        EXPECT_TRUE(player.Finish(driver));
        EXPECT_EQ(GameParty::Gold(), 77);
    }
}

TEST_F(MapEvents, WhoeverPressesOnReadsWhatAHuntHasBrought)
{
    constexpr int submit = 13;
    AcceptHunt();
    Arrive(lawn + south);
    ASSERT_TRUE(driver.WaitFor([this] { return driver.Shows("EventDisplayView"); }, 3));
    for (int press = 0; press < 5; press++)
    {
        driver.Press(submit);
        driver.Wait(0.2f);
    }
    EXPECT_TRUE(driver.Shows("EventDisplayView"));
    driver.Wait(1);
    driver.Press(submit);
    EXPECT_FALSE(driver.Shows("EventDisplayView"));
}

Script Chat()
{
    co_await Story::Narrate("……");
}

TEST_F(MapEvents, AHuntIsPaidWhenNobodySpeaksAnyMore)
{
    AcceptHunt();
    Arrive(lawn + south);
    Chat().Start();
    driver.Wait(1.5f);
    EXPECT_FALSE(driver.Shows("EventDisplayView"));
    EXPECT_EQ(GameParty::Gold(), 0);
    EXPECT_TRUE(player.Finish(driver));
    EXPECT_EQ(GameParty::Gold(), 77);
}

TEST_F(MapEvents, AFoeOfTheFormerRunDiesInNoOther)
{
    const GridPos foe = PosOf(MapFixedEventType::僧人精英);
    const FixedEvent& event = *Registry::GetFixedEvent(foe);
    MapFixedEvent::mapEventDatas[CommonTools::GetKeyWithPos(foe)] = 1;
    Arrive(foe + south);
    ASSERT_TRUE(event.spriteObj->IsPlaying());
    MapFixedEvent::mapEventDatas.clear(); // another save is loaded
    LeaveSlowly(1.5f);
    EXPECT_TRUE(event.isActive());
}

TEST_F(MapEvents, ARiftWarnsOnceAndTakesOnlyWhoHasStaminaOrNeedsNone)
{
    const GameEventPtr rift = Put(GameEventType::魔界裂缝1_2);
    Meet(lawn, {"暂不进入"});
    EXPECT_TRUE(player.lines.front().starts_with("此"));
    GameParty::partyData->stamina = 0;
    Meet(lawn, {"确定进入"});
    EXPECT_TRUE(player.lines.front().starts_with("是"));
    EXPECT_TRUE(rift->isActive() && !GameParty::InSecretPlace());

    SystemConfig::SetStaminaNotCost(true);
    Meet(lawn, {"确定进入", "确定进入"});
    SystemConfig::SetStaminaNotCost(false);
    ASSERT_TRUE(IsIn(SceneIndex::SecretPlaceScene));
    EXPECT_EQ(static_cast<int>(GameParty::SecretPlaceData()->index), 3001);
    EXPECT_EQ(GameEvent::GetBattleSceneFolder(GameEventType::野猪, lawn), "通用");
    Arrive(lawn + south);
    driver.Wait(1);
    EXPECT_TRUE(Registry::GetGameEventList(lawn).empty());
}

TEST_F(MapEvents, FixedChestsFoesAndVortexesGoForGood)
{
    const GridPos chest = PosOf(MapFixedEventType::关中宝箱9), foe = PosOf(MapFixedEventType::僧人精英),
                  vortex = PosOf(MapFixedEventType::魔渊旋涡);
    Arrive(chest + south);
    Meet(chest);
    EXPECT_EQ(GameParty::Gold(), 500);
    EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::赤金护腿), 1);

    Arrive(foe + south);
    GameParty::Direction() = Direction::Up;
    player.loses = {0};
    Meet(foe);
    EXPECT_EQ(GameParty::Direction(), Direction::Down) << "away from who has beaten them";
    Meet(foe);
    EXPECT_EQ(player.fights, std::vector(2, GameEventType::僧人精英));
    EXPECT_NE(BattleManager::battleGrid->name, "密道") << "there only the story fights them";
    EXPECT_FALSE(Registry::GetFixedEvent(foe)->Look().figure.empty()) << "it is still dying";
    driver.Wait(1.5f);
    EXPECT_TRUE(Registry::GetFixedEvent(foe)->Look().figure.empty());

    Arrive(vortex + south);
    Meet(vortex);
    EXPECT_FALSE(Registry::checkPassable(vortex));
    GameParty::GainItem(ItemIndex::定海珠, 1);
    Meet(vortex);
    EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::定海珠), 1);

    for (const GridPos gone : {chest, foe, vortex})
        EXPECT_TRUE(Registry::checkPassable(gone) && Meet(gone) == Met::Nothing);
    EXPECT_EQ(GameParty::StatisticsData().fixEventCount, 2);
}

TEST_F(MapEvents, ACropGrowsBackAlsoAcrossASave)
{
    const GridPos wheat = PosOf(MapFixedEventType::小麦);
    Arrive(wheat);
    EXPECT_EQ(Meet(wheat), Met::InPassing);
    EXPECT_EQ(driver.Text("所得"), "获得小麦x1");

    const std::string before = State();
    GameParty::LoadSaveData(*DeserializeObject<SaveData>(before));
    Arrive(wheat);
    EXPECT_EQ(State(), before);
    for (const GameEventPtr& event : Registry::GetGameEvents())
        EXPECT_EQ(Registry::GetGameEventList(event->pos), GameEventList{event});

    GameParty::TimeElapse(1499);
    EXPECT_EQ(Meet(wheat), Met::Nothing);
    GameParty::TimeElapse(1);
    EXPECT_EQ(Meet(wheat), Met::InPassing);
    EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::小麦), 2);
    EXPECT_EQ(GameParty::StatisticsData().refreshEventCount, 2);
}

TEST_F(MapEvents, EachEventInViewHasAPictureOfItsOwnAfterEveryReturn)
{
    for (int visit = 0; visit < 2; visit++)
    {
        Arrive({0, -15});
        for (int x = 0; x <= 40; x += 5)
        {
            GameParty::Pos().x = x;
            driver.Frames(2);
            std::set<GridPos> pictured;
            for (const GameEventPtr& event : Registry::GetGameEvents())
            {
                const GridPos away = event->pos - GameParty::Pos();
                if (!event->spriteObj)
                {
                    EXPECT_TRUE(std::abs(away.x) > 15 || std::abs(away.y) > 9);
                    continue;
                }
                EXPECT_TRUE(event->spriteObj->Showing() && std::abs(away.x) < 25);
                EXPECT_EQ(WorldMapItem::GetPosInTilemap(event->spriteObj->Owner().position), event->pos);
                pictured.insert(event->pos);
            }
            EXPECT_FALSE(pictured.empty());
        }
    }
}

TEST_F(MapEvents, TheTempleIsShutThenForcedThenOpen)
{
    const GridPos gate = PosOf(CityIndex::落华寺);
    struct Case
    {
        int story;
        std::vector<std::string> answers;
        bool enters, stepsBack;
    };
    for (const Case& each : {Case{8, {}, false, true}, Case{9, {"再等等"}, false, true},
                             Case{9, {"强行闯入"}, true, true}, Case{10, {}, true, false}})
    {
        Set(VariableIndex::圣天教主线, each.story);
        Arrive(gate);
        GameParty::RegionIndex() = 1;
        Meet(gate, each.answers);
        EXPECT_EQ(IsIn(SceneIndex::CityScene), each.enters) << each.story;
        EXPECT_EQ(Story::In(CityIndex::落华寺) && GameParty::RegionIndex() == 0, each.enters);
        EXPECT_EQ(GameParty::Pos(), each.stepsBack ? gate + south : gate);
    }
}

TEST_F(MapEvents, DungeonsOpenWithTheirStories)
{
    using enum SecretPlaceIndex;
    using V = VariableIndex;
    struct Case
    {
        SecretPlaceIndex dungeon;
        V variable;
        int value;
        std::vector<std::string> answers;
        bool enters;
        int stamina = 1;
    };
    // One after the other, in the same run.
    const Case cases[] = {{关外_野猪洞, V::单人进本提示, 0, {"暂不进入"}, false},
                          {关外_野猪洞, V::进入永安城, 1, {}, false, 0},
                          {关外_野猪洞, V::进入永安城, 1, {}, true},
                          {关中_圣天教, V::圣天教主线, 3, {}, false},
                          {关中_圣天教, V::圣天教主线, 4, {}, true},
                          {关中_圣天教密道, V::圣天教主线, 6, {}, false},
                          {关中_圣天教密道, V::圣天教主线, 7, {"再等等"}, false},
                          {关中_圣天教密道, V::圣天教主线, 7, {}, true},
                          {中原_将军墓, V::将军墓, 0, {"是否立即进入"}, true},
                          {中原_黑袍尊者密道, V::骷髅兵支线, 1, {}, false},
                          {中原_黑袍尊者密道, V::骷髅兵支线, 3, {"立即进入密道"}, true},
                          {中原_黑袍尊者密道, V::骷髅兵支线, 5, {}, false},
                          {江南_罗刹堂密道, V::前往西蜀, 3, {}, false},
                          {江南_罗刹堂密道, V::前往西蜀, 4, {"立即进入"}, true},
                          {江南_罗刹堂密道, V::追杀暗星, 3, {}, false},
                          {西蜀_魔渊, V::广野原主线, 3, {}, true},
                          {西蜀_魔渊, V::广野原主线, 4, {}, false},
                          {西蜀_魔渊, V::魔劫降临主线, 5, {}, false},
                          {西蜀_魔渊, V::最终决战, 3, {}, true}};
    player.skips = true;
    for (const Case& each : cases)
    {
        const GridPos entrance = *Land::Get().PosOf(each.dungeon);
        Set(each.variable, each.value);
        GameParty::partyData->stamina = each.stamina;
        Arrive(Registry::checkPassable(entrance) ? entrance : entrance + south);
        EXPECT_EQ(Meet(entrance, each.answers), Met::Stopping);
        EXPECT_EQ(IsIn(SceneIndex::SecretPlaceScene) && GameParty::SecretPlaceData()->index == each.dungeon,
                  each.enters)
            << NameOf(each.dungeon) << " at " << each.value;
    }
}

} // namespace
