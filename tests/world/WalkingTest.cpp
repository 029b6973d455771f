#include "world/Walking.h"

#include "Application.h"
#include "Camera.h"
#include "Figure.h"
#include "Input.h"
#include "Stage.h"
#include "config/SystemConfig.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/ItemIndex.h"
#include "config/names/MapFixedEventType.h"
#include "config/registries/CityConfig.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "state/progress/StatisticsData.h"
#include "state/saves/SaveData.h"
#include "state/saves/SaveManager.h"
#include "world/Land.h"
#include "world/MaskTilemap.h"
#include "world/Rings.h"
#include "world/WorldMapItem.h"
#include "world/events/EventSprite.h"
#include "world/screens/EventSpriteObject.h"
#include "world/screens/EventTitle.h"
#include "world/screens/LandView.h"
#include "world/screens/MapClick.h"
#include "world/screens/RouteLine.h"

using stage::Input;

namespace
{

// A tile near 永安城 with open ground for three tiles all round.
GridPos FindMeadow()
{
    const auto isClear = [](GridPos middle)
    {
        for (int x = -3; x <= 3; ++x)
            for (int y = -3; y <= 3; ++y)
                if (const GridPos pos = middle + GridPos{x, y};
                    !Land::Get().CanStand(pos, false) || GameEventManager::GetFixedEvent(pos))
                    return false;
        return true;
    };
    for (int steps = 0; steps < 20; ++steps)
        for (const GridPos pos : Ring({45, -22}, steps))
            if (isClear(pos))
                return pos;
    ADD_FAILURE() << "no meadow is left near the city";
    return {};
}

class OnAMeadow : public Walking
{
protected:
    const GridPos meadow = FindMeadow();
};

// The first dry tile with water of this kind to its east.
GridPos Shore(Land::Water water)
{
    const Land& land = Land::Get();
    for (int y = 0; y > -200; --y)
        for (int x = 0; x < 300; ++x)
            if (const Land::Tile east = land.At({x + 1, y});
                land.CanStand({x, y}, false) && east.water == water && !east.Blocked() && !east.Bridge())
                return {x, y};
    return {};
}

TEST(Steering, TheAxisPressedLastCounts)
{
    Steering steering;
    const std::pair<stage::Vec2, std::optional<Direction>> frames[] = {
        {{0, 1}, Direction::Up},    {{1, 1}, Direction::Right}, {{1, 1}, Direction::Right},
        {{0, 1}, Direction::Up},    {{0, 0}, std::nullopt},     {{-1, -1}, Direction::Left},
        {{-1, 0}, Direction::Left}, {{-1, -1}, Direction::Down}};
    for (const auto& [held, chosen] : frames)
        EXPECT_EQ(steering.Choose(held), chosen) << held.x << " " << held.y;
    EXPECT_EQ(Steering::Stick({0.2f, 0.1f}), stage::Vec2{});
    EXPECT_EQ(Steering::Stick({-0.5f, 0.5f}), (stage::Vec2{-1, 0}));
    EXPECT_EQ(Steering::Stick({0.3f, -0.4f}), (stage::Vec2{0, -1}));
}

TEST_F(OnAMeadow, KeysWalkFiveTilesASecondAndEachTakesAStepOfTime)
{
    StandAloneOn(meadow);
    const int before = GameParty::Time();
    driver.Hold('a', 0.5f);
    walker.Halt();
    EXPECT_EQ(GameParty::Pos(), (meadow + GridPos{-3, 0}));
    EXPECT_EQ(GameParty::Time(), before + 3);
    EXPECT_TRUE(MaskTilemap::CheckPosExplored(meadow + GridPos{-9, 0}));

    // A turn is remembered for the next tile, a tap on the opposite key isn't.
    for (const int key : {'d', 'a', 'w'})
        driver.Press(key);
    walker.Halt();
    EXPECT_EQ(GameParty::Pos(), (meadow + GridPos{-2, 1}));
    EXPECT_EQ(GameParty::Direction(), Direction::Up);
    EXPECT_EQ(GameParty::Face(), Direction::Right);

    // On a slow machine a tap may be over before the next frame.
    stage::Input::FeedKey('d', true);
    stage::Input::FeedKey('d', false);
    driver.Frames(1);
    walker.Halt();
    EXPECT_EQ(GameParty::Pos(), (meadow + GridPos{-1, 1}));

    driver.Press('c');
    driver.Hold('s', 0.5f);
    EXPECT_EQ(GameParty::Time(), before + 6) << "under a menu";
    driver.Wheel(-1);
    driver.Press(27);
    driver.Press(27);
    EXPECT_FALSE(driver.Shows("系统界面")) << "a double press closes it once";
    driver.Wait(0.5f);
    driver.Press(27);
    EXPECT_TRUE(driver.Shows("系统界面"));
}

TEST_F(OnAMeadow, ShallowWaterTakesTheBoatAndDeepWaterNobody)
{
    const std::tuple<Land::Water, int, bool> cases[] = {
        {Land::Water::浅水, 4, false}, {Land::Water::深水, 5, false}, {Land::Water::浅水, 5, true}};
    for (const auto& [water, story, sails] : cases)
    {
        Story::Set(VariableIndex::海上寻仙, story);
        GameParty::Direction() = Direction::Up;
        StandAloneOn(Shore(water));
        const int before = GameParty::Time();
        driver.Press('d');
        EXPECT_EQ(driver.Shows("船"), sails);
        EXPECT_EQ(driver.Find("身/人")->Get<stage::Figure>().Track(), "idle");
        walker.Halt();
        EXPECT_EQ(GameParty::Time() - before, sails ? 1 : 0);
        EXPECT_EQ(GameParty::Direction(), Direction::Right);
    }
    driver.Wait(1);
    KeepPicture("boat");
}

TEST_F(OnAMeadow, AClickLeadsRoundFoesUntilAKeyTakesOver)
{
    StandAloneOn(meadow);
    const auto& route = stage::Scenes::Root().FindBelow<RouteLine>()->tiles;
    GameEventManager::CreateGameEvent(meadow + GridPos{-1, 0}, GameEventType::野猪, 0);
    const int before = GameParty::Time();
    walker.Click(meadow + GridPos{-3, 0});
    EXPECT_EQ(route.size(), 5u);
    driver.Wait(0.1f);
    KeepPicture("route");
    driver.Wait(0.2f);
    driver.ClickAgain(); // a double click means the same place, though the land has moved on
    walker.Halt();
    EXPECT_EQ(GameParty::Pos(), (meadow + GridPos{-3, 0}));
    EXPECT_EQ(GameParty::Time(), before + 5);

    walker.Click(meadow + GridPos{10, -3});
    EXPECT_FALSE(Avatar().isMoving()) << "nobody has been there";
    EXPECT_NE(driver.Find("不通"), nullptr);
    walker.Click(meadow + GridPos{-3, 3});
    driver.Press('w');
    EXPECT_TRUE(route.empty());
    walker.Halt();
    EXPECT_EQ(GameParty::Pos(), (meadow + GridPos{-3, 1}));
}

TEST_F(Walking, AClickOnATownOrADungeonOrItsNameLeadsToItsGate)
{
    for (const GridPos gate : {GridPos{45, -22}, Land::Get().entrances.front().pos})
    {
        StandAloneOn(gate + GridPos{0, -1});
        const stage::Vec2 foot = WorldMapItem::GetPosWithTilemapLocation(gate);
        const auto plaques = LandView::Plaques();
        const stage::Rect name = *std::ranges::min_element(plaques, {}, [&](const stage::Rect& hung)
                                                           { return (hung.Centre() - foot).Length(); });
        const GridPos roofs = gate + GridPos{1, 1};
        ASSERT_FALSE(Land::Get().CanStand(roofs, false));
        for (const stage::Vec2 clicked :
             {stage::Vec2(WorldMapItem::GetPosWithTilemapLocation(roofs)), name.Centre()})
        {
            StandAloneOn(gate + GridPos{0, -1});
            driver.Click(stage::Camera::Main()->ToWindow(clicked));
            const auto& route = stage::Scenes::Root().FindBelow<RouteLine>()->tiles;
            ASSERT_FALSE(route.empty());
            EXPECT_EQ(route.back(), gate);
        }
    }
}

TEST_F(Walking, FromItsGateAClickOnATownLeadsInAgain)
{
    const GridPos gate = *CityConfig::GetCityPos(CityIndex::永安城);
    StandAloneOn(gate);
    walker.Click(gate);
    EXPECT_TRUE(Walker::IsFree()) << "on his own feet";
    walker.Click(gate + GridPos{1, 1});
    Arrive();
    EXPECT_EQ(GameParty::CityIndex(), CityIndex::永安城);
}

TEST_F(OnAMeadow, AClickOnThePictureOfAFindOrAFoeMeansItsTile)
{
    // A robber stands right behind some coins.
    const GridPos coins = meadow + GridPos{-3, 0}, robber = coins + GridPos{0, 1};
    const std::pair<float, GridPos> cases[] = {{0.7f, coins}, {2.1f, robber}, {3, coins + GridPos{0, 3}}};
    for (const auto& [height, goal] : cases)
    {
        StandAloneOn(meadow);
        GameEventManager::CreateGameEvent(coins, GameEventType::金钱_1, 0);
        GameEventManager::CreateGameEvent(robber, GameEventType::强盗, 0);
        driver.Frames(2);
        const stage::Vec2 foot = WorldMapItem::GetPosWithTilemapLocation(coins);
        driver.Click(stage::Camera::Main()->ToWindow(foot + stage::Vec2{0, height}));
        const auto& route = stage::Scenes::Root().FindBelow<RouteLine>()->tiles;
        ASSERT_FALSE(route.empty());
        EXPECT_EQ(route.back(), goal) << height;
    }
}

TEST_F(OnAMeadow, AClickThatComesTooLateForALostFightDoesNotBeginItAgain)
{
    Story::Set(VariableIndex::进入永安城, 1);
    StandAloneOn(meadow);
    const GridPos robber = meadow + GridPos{1, 0};
    GameEventManager::CreateGameEvent(robber, GameEventType::强盗, 0);
    driver.Frames(2);
    player.loses = {0};
    bool late = false;
    for (const std::size_t fights : {1, 1, 2})
    {
        if (std::exchange(late, !late))
            driver.ClickAgain();
        else
            walker.Click(robber);
        walker.Halt();
        ASSERT_TRUE(player.Finish(driver));
        EXPECT_EQ(player.fights.size(), fights);
    }
}

TEST_F(OnAMeadow, NorDoesAKey)
{
    Story::Set(VariableIndex::进入永安城, 1);
    StandAloneOn(meadow);
    GameEventManager::CreateGameEvent(meadow + GridPos{1, 0}, GameEventType::强盗, 0);
    player.wins = false;
    constexpr int enter = 13;
    for (const auto& [key, fights] : {std::pair{int{'d'}, 1u}, {enter, 1u}, {int{'d'}, 2u}})
    {
        stage::Input::FeedKey(key, true);
        driver.Frames(1);
        stage::Input::FeedKey(key, false);
        ASSERT_TRUE(player.Finish(driver));
        EXPECT_EQ(player.fights.size(), fights);
    }
}

TEST_F(OnAMeadow, RoutesKeepToTheirLength)
{
    StandAloneOn(meadow);
    // A wall three tiles long, two to the east.
    const auto open = [this](GridPos pos)
    {
        return pos.x != meadow.x + 2 || std::abs(pos.y - meadow.y) > 1;
    };
    const auto steps = [&](GridPos off, int most, bool nearest = false)
    {
        const auto route = PathFindUtil::startFindPath(meadow, meadow + off, most, open, nearest);
        return route ? std::ssize(*route) : -1;
    };
    EXPECT_EQ(steps({0, 0}, 20), 0);
    EXPECT_EQ(steps({-20, 0}, 20), 20);
    EXPECT_EQ(steps({-21, 0}, 20), -1);
    EXPECT_EQ(steps({3, 0}, 7), 7);
    EXPECT_EQ(steps({3, 0}, 6), -1);
    EXPECT_EQ(steps({2, 0}, 20), -1);
    EXPECT_EQ(steps({2, 0}, 20, true), 1);
}

TEST_F(OnAMeadow, FindsAreTakenOnArrivalAndChestsFromTheTileBefore)
{
    StandAloneOn(meadow);
    const GridPos coins = meadow + GridPos{-1, 0}, chest = meadow + GridPos{-2, 0};
    GameEventManager::CreateGameEvent(coins, GameEventType::金钱_1, 0);
    GameEventManager::CreateGameEvent(chest, GameEventType::宝箱_1_1, 0);
    walker.Click(chest);
    walker.Halt();
    EXPECT_TRUE(player.Finish(driver));
    EXPECT_EQ(GameParty::Pos(), coins);
    EXPECT_EQ(driver.Text("银两"), std::to_string(GameParty::Gold()));
    EXPECT_EQ(GameParty::StatisticsData().randomEventCount, 1) << "a find ends the walk";

    // The second press comes while the lid is still rising.
    driver.Press(13);
    driver.Press(13);
    driver.Press('c');
    EXPECT_FALSE(driver.Shows("系统界面"));
    EXPECT_TRUE(player.Finish(driver));
    EXPECT_EQ(GameParty::StatisticsData().randomEventCount, 2);
    EXPECT_EQ(GameParty::Pos(), coins);
    EXPECT_TRUE(Walker::IsFree());
}

TEST_F(OnAMeadow, CropsAreGatheredInPassing)
{
    const GridPos wheat =
        std::ranges::find(Land::Get().fixedEvents, MapFixedEventType::小麦, &Land::Fixed::index)->pos;
    StandAloneOn(wheat + GridPos{0, 1});
    walker.Click(wheat + GridPos{0, -1});
    walker.Halt();
    EXPECT_EQ(GameParty::Pos(), (wheat + GridPos{0, -1}));
    EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::小麦), 1);
}

TEST_F(OnAMeadow, AStorysWalkMeetsNothingAndEndsAtAWall)
{
    StandAloneOn(meadow);
    GameEventManager::CreateGameEvent(meadow + GridPos{-1, 0}, GameEventType::金钱_1, 0);
    std::vector<bool> ends;
    const auto note = [&](bool success)
    {
        ends.push_back(success);
    };
    Avatar().SetDirection(Direction::Right);
    Avatar().MoveTowards(Direction::Up, 0, true, note);
    Avatar().MoveTowards(Direction::Right, -2, false, note);
    driver.Hold('w', 0.2f);
    driver.Wait(1);
    EXPECT_EQ(GameParty::Pos(), (meadow + GridPos{-2, 0}));
    EXPECT_EQ(GameParty::Direction(), Direction::Right);
    EXPECT_EQ(GameParty::StatisticsData().randomEventCount, 0);

    const GridPos shore = Shore(Land::Water::浅水);
    Avatar().UpdatePos(shore + GridPos{-1, 0});
    Avatar().MoveTowards(Direction::Right, 2, true, note);
    driver.Wait(1);
    EXPECT_EQ(GameParty::Pos(), shore);
    EXPECT_EQ(ends, (std::vector{true, true, false}));
    EXPECT_TRUE(Walker::IsFree());
}

TEST_F(OnAMeadow, AMenuThatIsClickedJustAsAStoryBeginsStaysShut)
{
    StandAloneOn(meadow);
    driver.PointAt("系统");
    Input::FeedButton(0, true);
    driver.Frames(1);
    // Starts the story from an input handler, as a step on the map would, and without a line that would cover
    // the buttons.
    const InputHandler step = MakeInputHandler(
        []
        {
            []() -> Script
            {
                co_await Story::Wait(1);
            }()
                        .Start();
            return true;
        });
    ShortcutKeyManager::AddShortcutFunc(step);
    driver.Frames(1);
    ShortcutKeyManager::RemoveShortcutFunc(step);
    Input::FeedButton(0, false);
    driver.Frames(1);
    EXPECT_TRUE(Script::Running());
    EXPECT_FALSE(driver.Shows("系统界面"));
}

TEST_F(OnAMeadow, TheJoystickTakesThePlaceOfClicks)
{
    stage::Application::PretendMobile(true);
    StandAloneOn(meadow);
    walker.Click(meadow + GridPos{2, 0});
    EXPECT_FALSE(Avatar().isMoving());
    EXPECT_TRUE(driver.Drag("摇杆", {-150, 40}));
    KeepPicture("joystick");
    walker.Halt();
    EXPECT_EQ(GameParty::Pos(), (meadow + GridPos{-1, 0}));

    SystemConfig::SetEnableJoystick(false);
    EXPECT_FALSE(driver.Shows("摇杆"));
    walker.Click(meadow);
    EXPECT_TRUE(Avatar().isMoving());
    stage::Application::PretendMobile(false);
}

TEST_F(OnAMeadow, WhoeverLeadsIsSeen)
{
    StandAloneOn(meadow);
    GameParty::RecruitCharacter(CharacterIndex::顾梦瑶);
    std::ranges::reverse(GameParty::GameCharacters());
    GameParty::TriggerCharacterSortCallback();
    EXPECT_EQ(driver.Find("身/人")->Get<stage::Figure>().Name(), "顾梦瑶");
}

TEST_F(OnAMeadow, GoodFortuneGlowsAndThenSaysWhatItIs)
{
    StandAloneOn(meadow);
    std::string description;
    GameParty::AddWorldMapBuff(1, [&](const PartyBuff& buff) { description = buff.description(); });
    driver.Frames(2);
    EXPECT_EQ(Toast(), "");
    driver.Wait(0.65f);
    KeepPicture("fortune");
    EXPECT_EQ(Toast(), description);
    EXPECT_TRUE(driver.Shows("图标"));
}

TEST_F(OnAMeadow, TheTitlesOfFoesSideBySideCanAllBeRead)
{
    StandAloneOn(meadow);
    GameEventList foes;
    for (const int x : {-1, 0, 1})
        foes.push_back(
            GameEventManager::CreateGameEvent(meadow + GridPos{x, 2}, GameEventType::强盗精英_魔, 0));
    const auto heightOf = [](const GameEventPtr& foe)
    {
        return stage::BindObject(foe->spriteObj->Owner(), "名牌").position.y;
    };
    driver.Frames(2);
    KeepPicture("titles");
    EXPECT_GT(std::abs(heightOf(foes[0]) - heightOf(foes[1])), EventTitle::height - 0.01f);
    EXPECT_GT(std::abs(heightOf(foes[1]) - heightOf(foes[2])), EventTitle::height - 0.01f);

    const float lowest = std::min({heightOf(foes[0]), heightOf(foes[1]), heightOf(foes[2])});
    GameEventManager::RemoveGameEvent(foes[0]);
    GameEventManager::RemoveGameEvent(foes[2]);
    driver.Frames(2);
    EXPECT_NEAR(heightOf(foes[1]), lowest, 0.2f);
}

TEST_F(OnAMeadow, NobodyReachesOutOfTheUnexplored)
{
    StandAloneOn(meadow);
    const GridPos beside = meadow + GridPos{2, 0}, above = beside + GridPos{0, 1};
    const GameEventPtr foe = GameEventManager::CreateGameEvent(beside, GameEventType::强盗精英_魔, 0);
    for (const bool explored : {false, true})
    {
        MaskTilemap::SetPosExplored(beside, explored);
        driver.Wait(0.4f); // it comes bit by bit
        EXPECT_EQ(foe->spriteObj->Owner().FindBelow<stage::Figure>()->tint.a, explored ? 1 : 0);
        EXPECT_EQ(MapClick::GoalOf(stage::Vec2(WorldMapItem::GetPosWithTilemapLocation(above))),
                  explored ? beside : above);
    }
}

TEST_F(OnAMeadow, WhoStandsOutIntoTheDarkIsSeenAndCanBeClicked)
{
    StandAloneOn(meadow);
    const GridPos beside = meadow + GridPos{3, 0}, above = beside + GridPos{0, 1};
    const GameEventPtr foe = GameEventManager::CreateGameEvent(beside, GameEventType::强盗精英_魔, 0);
    MaskTilemap::exploredDic.clear();
    for (int x = 0; x <= 3; ++x)
        MaskTilemap::SetPosExplored(meadow + GridPos{x, 0});
    const auto seen = [&]
    {
        driver.Frames(2);
        return stage::Stage::Paint();
    };
    const stage::Pixels with = seen();
    foe->spriteObj->Owner().SetActive(false);
    const stage::Pixels without = seen();
    foe->spriteObj->Owner().SetActive(true);
    const stage::Vec2 head = stage::Camera::Main()->ToWindow(WorldMapItem::GetPosWithTilemapLocation(above));
    const auto x = static_cast<int>(head.x), y = static_cast<int>(head.y);
    EXPECT_LT(stage::FromPixel(without.At(x, y)).r, 0.2f);
    EXPECT_NE(with.At(x, y), without.At(x, y));

    EXPECT_EQ(MapClick::GoalOf(foe->spriteObj->Owner().Get<EventSpriteObject>().ShownTitle().Centre()),
              beside);
    walker.Click(above + GridPos{0, 3});
    EXPECT_FALSE(Avatar().isMoving()) << "nobody goes into the dark";
    walker.Click(above);
    EXPECT_TRUE(Avatar().isMoving());
}

// The darkness of unexplored land also lies over towns, and would cut off the head of somebody behind one.
TEST_F(Walking, WhoStandsBehindATownIsSeenWithTheHeadOrNotAtAll)
{
    const GridPos city = *CityConfig::GetCityPos(CityIndex::永安城), behind = city + GridPos{3, 3};
    StandAloneOn(city - GridPos{0, 3});
    MaskTilemap::exploredDic.clear();
    MaskTilemap::SetPosExplored(behind);
    EXPECT_FALSE(LandView::Shows(behind));
    MaskTilemap::SetPosExplored(behind + GridPos{0, 1});
    EXPECT_TRUE(LandView::Shows(behind));
}

TEST_F(Walking, APlaceIsMeantOnlyWhereItIsExplored)
{
    const GridPos city = *CityConfig::GetCityPos(CityIndex::永安城), roofs = city + GridPos{0, 2};
    StandAloneOn(city - GridPos{0, 3});
    const auto plaques = LandView::Plaques();
    const stage::Vec2 here = WorldMapItem::GetPosWithTilemapLocation(city),
                      name = std::ranges::min_element(plaques, {}, [&](const stage::Rect& hung)
                                                      { return (hung.Centre() - here).Length(); })
                                 ->Centre();
    for (const bool explored : {false, true})
    {
        MaskTilemap::exploredDic.clear();
        if (explored)
            for (const GridPos pos : {city, roofs})
                MaskTilemap::SetPosExplored(pos);
        EXPECT_EQ(MapClick::GoalOf(name), explored ? city : MapClick::TileAt(name));
        EXPECT_EQ(MapClick::GoalOf(WorldMapItem::GetPosWithTilemapLocation(roofs)), explored ? city : roofs);
    }
}

TEST_F(Walking, NoTitleLiesOverTheNameOfAPlace)
{
    StandAloneOn(*CityConfig::GetCityPos(CityIndex::永安城));
    const stage::Vec2 here = WorldMapItem::GetPosWithTilemapLocation(GameParty::Pos());
    const auto plaques = LandView::Plaques();
    const stage::Rect name = *std::ranges::min_element(plaques, {}, [&](const stage::Rect& hung)
                                                       { return (hung.Centre() - here).Length(); });
    for (const float aside : {-0.6f, 0.6f})
    {
        const GridPos below = MapClick::TileAt(name.Centre() + stage::Vec2{aside, -1.5f});
        const GameEventPtr foe = GameEventManager::CreateGameEvent(below, GameEventType::强盗精英_魔, 0);
        driver.Frames(2);
        const auto& sprite = foe->spriteObj->Owner().Get<EventSpriteObject>();
        stage::Rect title = sprite.TitlePlace();
        EXPECT_FALSE(name.Overlap(title).Empty()) << "else this tests nothing";
        title.x += stage::BindObject(sprite.Owner(), "名牌").position.x;
        EXPECT_TRUE(name.Overlap(title).Empty());
        KeepPicture(aside < 0 ? "name west" : "name east");
        GameEventManager::RemoveGameEvent(foe);
    }
}

TEST_F(OnAMeadow, PrestigeBuysTheNextLevel)
{
    StandAloneOn(meadow);
    GameParty::GainPrestige(600);
    for (const char* answer : {"取消", "确定"})
    {
        ASSERT_TRUE(driver.Click("提升"));
        EXPECT_EQ(driver.Text("说明"),
                  "将声望等级提升至2级，需要消耗500声望，确定提升？\n每日体力回复+1\n体力上限+10\n"
                  "声望商店商品价格降低2%\n角色经验加成提高4%");
        ASSERT_TRUE(driver.ClickText(answer));
    }
    driver.Wait(0.3f);
    KeepPicture("prestige");
    EXPECT_EQ(
        Toast(),
        "声望等级已提升至2级！\n每日体力回复+1\n体力上限+10\n声望商店商品价格降低2%\n角色经验加成提高4%");
    EXPECT_EQ(driver.Text("声望") + driver.Text("声望等级") + driver.Text("体力") + driver.Text("体力回复"),
              "100声望等级：2体力：50/110（+13/日）");

    driver.Click("提升");
    driver.ClickText("确定");
    EXPECT_EQ(Toast(), "声望不足！");
    EXPECT_EQ(GameParty::PrestigeLevel(), 2);
    const GameItemPtr ware = MakeItem(ItemIndex::经验丹_5);
    EXPECT_EQ(ware->GetPrestigePrice(), ware->itemData->prestigePrice * 98 / 100);
    GameParty::partyData->prestigeLevel = GameParty::MaxPrestigeLevel;
    driver.Click("提升");
    EXPECT_EQ(Toast(), "当前声望等级已到达最大值，无法继续提升！");
    EXPECT_FALSE(Avatar().isMoving()) << "a click on the panel is none on the land";
}

TEST_F(OnAMeadow, TheClockSavesWhenThePartyHasHalted)
{
    StandAloneOn(meadow);
    walker.Click(meadow + GridPos{-3, 0});
    SaveManager::autoSaveTicks -= 301 * stage::Application::ticksPerSecond;
    const auto due = SaveManager::autoSaveTicks;
    driver.Wait(0.4f);
    EXPECT_EQ(SaveManager::autoSaveTicks, due);
    driver.Wait(0.4f);
    EXPECT_NE(SaveManager::autoSaveTicks, due);
}

TEST_F(OnAMeadow, ASaveOnClosedGroundCanWalkOn)
{
    const GridPos inTheRiver = Shore(Land::Water::浅水) + GridPos{1, 0};
    GridPos inTheMountains = meadow;
    while (Land::Get().At(inTheMountains).block != Land::Block::山)
        --inTheMountains.y;
    for (const GridPos pos : {inTheMountains, inTheRiver, GridPos{60, 2'000'000'000}})
    {
        StandOn(meadow);
        GameParty::Pos() = pos;
        ASSERT_TRUE(SaveManager::SaveGame(0));
        GameParty::StartGame(SaveManager::GetSaveData(0));
        Arrive();
        EXPECT_TRUE(Land::Get().Holds(GameParty::Pos()) && Avatar().GridCanMove(GameParty::Pos()));
        EXPECT_TRUE(pos.y > 38 || walker.WalkTo(meadow));
    }
}

TEST_F(OnAMeadow, TheLandIsAsItWasAfterAFightACityAndALoad)
{
    Story::Set(VariableIndex::进入永安城, 1);
    StandOn(meadow);
    const GridPos lair = meadow + GridPos{0, -1};
    for (const GameEventPtr& there : GameEventList(GameEventManager::GetGameEventList(lair)))
        GameEventManager::RemoveGameEvent(there);
    GameEventManager::CreateGameEvent(lair, GameEventType::野猪, 0);
    Input::FeedKey('s', true);
    driver.Frames(1);
    Input::FeedKey('s', false);
    ASSERT_TRUE(player.Finish(driver));
    EXPECT_EQ(player.fights, std::vector{GameEventType::野猪});
    EXPECT_EQ(GameParty::Pos(), meadow);
    driver.Wait(3);
    EXPECT_TRUE(GameEventManager::checkPassable(lair));

    const GridPos gate = *CityConfig::GetCityPos(CityIndex::永安城);
    ASSERT_TRUE(walker.WalkTo(gate));
    Arrive();
    EXPECT_EQ(GameParty::CityIndex(), CityIndex::永安城);
    ASSERT_TRUE(player.Finish(driver));
    ASSERT_TRUE(driver.Click("离开"));
    Arrive();
    EXPECT_EQ(GameParty::Pos(), gate);

    // Each event with its tile, and whether it is seen there.
    const auto events = []
    {
        std::vector<std::tuple<GridPos, GameEventType, bool>> all;
        for (const GameEventPtr& event : GameEventManager::GetGameEvents())
            all.emplace_back(event->pos, event->eventType, static_cast<bool>(event->spriteObj));
        return all;
    };
    const auto before = std::tuple(events(), MaskTilemap::exploredDic, GameParty::Time());
    ASSERT_TRUE(SaveManager::SaveGame(0));
    ASSERT_TRUE(walker.WalkTo(gate + GridPos{-12, -1}));
    GameParty::StartGame(SaveManager::GetSaveData(0));
    Arrive();
    EXPECT_EQ(GameParty::Pos(), gate);
    EXPECT_TRUE(std::tuple(events(), MaskTilemap::exploredDic, GameParty::Time()) == before);
}

} // namespace
