#include "Camera.h"
#include "Canvas.h"
#include "Figure.h"
#include "Input.h"
#include "PictureBox.h"
#include "Pointer.h"
#include "PointerTarget.h"
#include "battle/BattleGrid.h"
#include "battle/BattleManager.h"
#include "config/OwnTables.h"
#include "config/SystemConfig.h"
#include "config/names/CharacterIndex.h"
#include "config/names/EnemyGrade.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/SceneIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/SecretPlaceLotType.h"
#include "config/names/StarDiskIndex.h"
#include "config/registries/CharacterConfig.h"
#include "dungeon/Delving.h"
#include "dungeon/SecretPlaceLayout.h"
#include "dungeon/screens/DragMoveObject.h"
#include "foundation/telling/TempSceneCanvas.h"
#include "model/GameActor.h"
#include "state/progress/StatisticsData.h"

#include <regex>

using enum SecretPlaceIndex;
using enum SecretPlaceLotType;

constexpr int enter = 13, escape = 27;

TEST_F(Delving, ANewPlayerIsToldTheRulesAndPaysForEachNewLot)
{
    Story::Set(VariableIndex::副本提示, 0);
    const int stamina = GameParty::GetStamina(), time = GameParty::Time();
    ASSERT_TRUE(explorer.Enter(关中_石妖山洞));
    EXPECT_GE(player.lines.size(), 5u);
    EXPECT_EQ(Story::Get(VariableIndex::副本提示), 1);
    EXPECT_EQ(driver.Text("地名") + driver.Text("次数") + driver.Text("百分比"), "石妖窟X10%");
    const GridPos start = Explorer::Pos(), next = PutBeside(空地);
    driver.PointAt(Explorer::InWindow(next));
    driver.Wait(0.5f);
    EXPECT_EQ(driver.Text("前路"), "体力 -1");
    KeepPicture("副本-入口");

    explorer.Click(*Explorer::Find(终点));
    EXPECT_EQ(Toast(), "无法直接移动到该位置！");
    EXPECT_EQ(Explorer::Pos(), start);

    for (const GridPos pos : {next, start, next})
    {
        ASSERT_TRUE(explorer.Step(pos));
        EXPECT_EQ(Explorer::Pos(), pos);
    }
    EXPECT_EQ(GameParty::GetStamina(), stamina - 2);
    EXPECT_EQ(GameParty::Time(), time + 10);
    EXPECT_EQ(GameParty::StatisticsData().staminaCost, 2);

    const auto way = Explorer::WayTo(*Explorer::Find(终点));
    for (std::size_t step = 0; step <= way.size() / 2; ++step)
        ASSERT_TRUE(explorer.Improvise(way[step]));
    driver.Wait(3);
    KeepPicture("副本-半途");
}

TEST_F(Delving, TheWayOutSaysThatATaskIsUndone)
{
    Story::Accept(GameTaskIndex::围剿黑风寨);
    ASSERT_TRUE(explorer.Enter(关外_山寨));
    const GridPos task = *Explorer::Find(任务), end = PutBeside(终点);
    const auto hint = [&]
    {
        driver.PointAt(Explorer::InWindow(end));
        driver.Wait(0.5f);
        return driver.Text("前路");
    };
    EXPECT_EQ(hint(), "任务尚未完成！翻牌领奖后便离开副本");
    KeepPicture("副本-任务未完成");
    Explorer::Lot(task).Data().exploreState = 2;
    EXPECT_EQ(hint(), "翻牌领奖，离开副本");
}

TEST_F(Delving, WoundsAreSeenBetweenTheBattles)
{
    for (const auto who : {CharacterIndex::顾梦瑶, CharacterIndex::牛半山, CharacterIndex::凛月})
        GameParty::RecruitCharacter(*CharacterConfig::GetGameCharacter(who), false, false);
    ASSERT_TRUE(explorer.Enter(关中_石妖山洞));
    GameActor& hurt = *GameParty::GetEmbattleActorList().at(1);
    hurt.SetHp(3);
    driver.Wait(0.1f);
    KeepPicture("副本-伤势");
    const auto amount = [&](std::size_t fighter, const char* bar)
    {
        return stage::Bind<stage::PictureBox>(*driver.Find("伤势")->Children().at(fighter), bar).amount;
    };
    EXPECT_FLOAT_EQ(amount(0, "生命条"), 1);
    EXPECT_FLOAT_EQ(amount(1, "生命条"), hurt.GetHpRate());
    EXPECT_FLOAT_EQ(amount(1, "灵力条"), 1);
}

TEST_F(Delving, NineFightersHideNoneOfNineteenBoons)
{
    using enum CharacterIndex;
    GameParty::StarPartyDic()[StarDiskIndex::出战人数Ⅰ] = 6;
    for (const auto who : {萧凌云, 顾梦瑶, 凛月, 牛半山, 夏菡柳, 戒空, 啸天, 封玲露})
        GameParty::RecruitCharacter(*CharacterConfig::GetGameCharacter(who), false, false);
    ASSERT_TRUE(explorer.Enter(江南_蜘蛛洞));
    GameParty::SecretPlaceData()->secretPlaceBuffs.resize(19);
    driver.Frames(3);
    ASSERT_EQ(driver.Find("伤势")->Children().size(), 9u);
    const auto& seals = driver.Find("增益")->Children();
    ASSERT_EQ(seals.size(), 19u);
    for (const auto& seal : seals)
    {
        const stage::Box& box = seal->Get<stage::Box>();
        const stage::Vec2 middle = stage::Canvas::ToWindow(box.SceneCentre());
        EXPECT_EQ(&stage::Pointer::At(middle)->Owner(), seal.get());
        EXPECT_FALSE(driver.Find("伤势")->Get<stage::Box>().UnderPoint(middle + stage::Vec2{15, 0}));
    }
}

TEST_F(Delving, EveryLotCanBeBroughtOutFromUnderThePanels)
{
    using enum CharacterIndex;
    GameParty::StarPartyDic()[StarDiskIndex::出战人数Ⅰ] = 6;
    for (const auto who : {萧凌云, 顾梦瑶, 凛月, 牛半山, 夏菡柳, 戒空, 啸天, 封玲露})
        GameParty::RecruitCharacter(*CharacterConfig::GetGameCharacter(who), false, false);
    for (const SecretPlaceIndex place : {江南_蜘蛛洞, 东海_龙宫, 关外_树林1})
    {
        ASSERT_TRUE(explorer.Enter(place));
        auto& view = *stage::Camera::Main()->Owner().Find<DragMoveObject>();
        for (const auto& [pos, lot] : GameParty::GetSecretPlaceInfo()->lotDatas)
        {
            const stage::Vec2 centre = SecretPlaceLayout::CentreOf(pos);
            view.moveFollowObject(centre);
            for (const float tip : {-1.f, 1.f})
                for (const char* panel : {"伤势", "奖励进度", "盘缠", "栏"})
                    EXPECT_FALSE(driver.Find(panel)->Get<stage::Box>().UnderPoint(
                        view.View().ToWindow(centre + stage::Vec2{0, tip})))
                        << NameOf(place) << " " << pos.x << " " << pos.y << " " << panel;
        }
    }
}

// The view reaches over every layout of the game, so this one is laid out twice, side by side.
class WideDungeon : public OwnTables
{
public:
    WideDungeon()
    {
        const std::string path = "maps/副本布局/中原_将军墓.tmx";
        const std::string wide =
            std::regex_replace(stage::Resources::Text(path), std::regex("width=\"13\""), "width=\"26\"");
        WriteFile(path, std::regex_replace(wide, std::regex("\n((\\d+,){12}\\d+)"), "\n$1,$1"));
    }
};

TEST_F(Delving, ADragMovesTheViewAndTheKeysMoveTheParty)
{
    const WideDungeon wide;
    ASSERT_TRUE(explorer.Enter(中原_将军墓));
    const GridPos start = Explorer::Pos();
    for (const SecretPlaceLot& lot : Explorer::Lot(start).GetAdjcentLots())
        lot.Data().type = 空地;
    const auto seen = []
    {
        return stage::Camera::Main()->Seen().x;
    };
    driver.Drag("地面", {1800, 0});
    const float leftmost = seen();
    driver.Drag("地面", {-1800, 0});
    EXPECT_GT(seen(), leftmost);
    EXPECT_EQ(Explorer::Pos(), start);
    EXPECT_EQ(Toast(), "");

    for (int key = 273; key <= 276 && Explorer::Pos() == start; ++key)
    {
        driver.Press(key);
        driver.PointAt(stage::Input::Pointer() + stage::Vec2{1, -1}); // the hand trembles
        driver.Press(enter);
    }
    EXPECT_NE(Explorer::Pos(), start);
}

TEST_F(Delving, ADoubleClickIsNotMeantForTheLotThatGlidesUnderThePointer)
{
    const WideDungeon wide;
    ASSERT_TRUE(explorer.Enter(中原_将军墓));
    auto& lots = GameParty::GetSecretPlaceInfo()->lotDatas;
    for (auto& [pos, lot] : lots)
        lot = {.type = 空地, .exploreState = 2};
    for (const auto& [pos, lot] : lots)
    {
        stage::Camera::Main()->Owner().Find<DragMoveObject>()->moveFollowObject({1000, 0});
        driver.Frames(1);
        const stage::Vec2 there = Explorer::InWindow(pos);
        if (there.x < 0)
            continue;
        driver.Click(there);
        driver.Wait(0.3f);
        driver.ClickAgain();
        EXPECT_EQ(Explorer::Pos(), pos) << pos.x << " " << pos.y;
    }
}

TEST_F(Delving, AVictoryWinsTheLotAndProgressAndADefeatChangesNothing)
{
    ASSERT_TRUE(explorer.Enter(魔界裂缝1_1));
    const int layout = GameParty::SecretPlaceData()->subType, stamina = GameParty::GetStamina();
    for (const auto& [kind, worth] : {std::pair{敌人, 10}, {精英敌人, 20}, {BOSS敌人, 50}})
    {
        const GridPos before = Explorer::Pos(), lair = PutBeside(kind);
        const int progress = Progress(), time = GameParty::Time();
        player.wins = false;
        ASSERT_TRUE(explorer.Step(lair));
        EXPECT_TRUE(Explorer::Pos() == before && Progress() == progress && !Explorer::Lot(lair).Explored());

        player.wins = true;
        ASSERT_TRUE(explorer.Step(lair) && explorer.Step(lair));
        EXPECT_EQ(Explorer::Pos(), lair);
        EXPECT_EQ(Progress(), progress + worth);
        EXPECT_EQ(GameParty::Time(), time + 5);
        EXPECT_TRUE(std::ranges::all_of(Explorer::Lot(lair).GetAdjcentLots(), &SecretPlaceLot::Revealed));
    }
    EXPECT_EQ(player.fights.size(), 6u);
    EXPECT_EQ(GameParty::GetStamina(), stamina);
    EXPECT_EQ(GameParty::SecretPlaceData()->subType, layout);
    driver.Wait(1);
    EXPECT_EQ(driver.Text("百分比"), "80%");
}

TEST_F(Delving, TheLeaderStandsThereAsTheSceneComesUp)
{
    ASSERT_TRUE(explorer.Enter(魔界裂缝1_1));
    const stage::Handle before = stage::Scenes::Root();
    GameParty::GotoCurrentScence();
    ASSERT_TRUE(driver.WaitFor([&] { return !before; }));
    driver.Frames(1);
    EXPECT_EQ(stage::Scenes::Root().Search("队伍")->FindBelow<stage::Figure>()->tint.a, 1);
}

static Script FightForTheStory(SecretPlaceLot lot)
{
    co_await Story::Win(lot, EnemyGrade::BOSS, GameEventType::强盗头目);
    GameParty::GainGold(1000);
}

TEST_F(Delving, ALostFightOfTheStoryLeadsBackToItsCheckpoint)
{
    ASSERT_TRUE(explorer.Enter(关外_山寨));
    const GridPos start = Explorer::Pos(), pos = PutBeside(任务);
    const int gold = GameParty::Gold();
    player.wins = false;
    FightForTheStory(Explorer::Lot(pos)).Start();
    GameParty::GainGold(7); // after the checkpoint
    ASSERT_TRUE(player.Finish(driver));
    ASSERT_TRUE(GameParty::InSecretPlace());
    EXPECT_TRUE(Explorer::Pos() == start && !Explorer::Lot(pos).Explored() && Progress() == 100);
    EXPECT_EQ(GameParty::Gold(), gold);

    player.wins = true;
    FightForTheStory(Explorer::Lot(pos)).Start();
    ASSERT_TRUE(player.Finish(driver));
    EXPECT_TRUE(Explorer::Pos() == pos && Explorer::Lot(pos).Explored() && Progress() == 150);
    EXPECT_EQ(GameParty::Gold(), gold + 1000);
}

TEST_F(Delving, FoesMetWithoutAStoryKeepOffItsGround)
{
    ASSERT_TRUE(explorer.Enter(中原_邪派据点) && explorer.Step(PutBeside(BOSS敌人)));
    EXPECT_EQ(player.fights, std::vector{GameEventType::邪派长老});
    EXPECT_NE(BattleManager::battleGrid->name, "邪派密道");
}

TEST_F(Delving, LeavingHealsIsAskedForAndRefusedByARift)
{
    ASSERT_TRUE(explorer.Enter(关外_野猪洞));
    GameActor& hurt = *GameParty::GetEmbattleActorList().front();
    hurt.SetHp(3);
    Progress() = 300;
    driver.Press(escape);
    EXPECT_NE(driver.Text("column/说明").find("3份奖励"), std::string::npos);
    KeepPicture("副本-退出");
    ASSERT_TRUE(driver.ClickText("取消"));
    EXPECT_TRUE(GameParty::InSecretPlace());
    ASSERT_TRUE(driver.Click("退出副本") && driver.ClickText("确定"));
    Arrive();
    EXPECT_EQ(GameParty::Pos(), (GridPos{28, 0}));
    EXPECT_EQ(hurt.GetHpRate(), 1);
    const SecretPlaceInfo& left = GameParty::GetSecretPlaceInfo(关外_野猪洞);
    EXPECT_TRUE(!GameParty::InSecretPlace() && left.lotDatas.empty() && left.rewardsProcess == 100);

    ASSERT_TRUE(player.Finish(driver) && explorer.Enter(魔界裂缝7_2));
    driver.Press(escape);
    KeepPicture("副本-裂缝");
    EXPECT_FALSE(driver.Shows("AlertCanvas/取消"));
    ASSERT_TRUE(driver.ClickText("确定"));
    Arrive();
    EXPECT_TRUE(GameParty::InSecretPlace());
}

TEST_F(Delving, AStepCostsOnlyTimeIfStaminaIsWaived)
{
    ASSERT_TRUE(explorer.Enter(关外_野猪洞));
    const int stamina = GameParty::GetStamina(), time = GameParty::Time();
    SystemConfig::SetStaminaNotCost(true);
    EXPECT_TRUE(explorer.Step(PutBeside(空地)));
    SystemConfig::SetStaminaNotCost(false);
    EXPECT_EQ(GameParty::GetStamina(), stamina);
    EXPECT_EQ(GameParty::Time(), time + 5);
}

TEST_F(Delving, TheTunnelLeadsOnOnceTheStoryHasComeSoFar)
{
    ASSERT_TRUE(explorer.Enter(中原_邪派密道));
    Story::Set(VariableIndex::剿灭逆天盟, 2);
    GameParty::LeaveSecretPlace(中原_邪派密道);
    EXPECT_EQ(GameParty::Pos(), (GridPos{140, -38}));
    EXPECT_EQ(GameParty::Direction(), Direction::Right);
}

TEST_F(Delving, TheCardsPayOnceAndTheKeyThatClosesThemDoesNothingElse)
{
    ASSERT_TRUE(explorer.Enter(江南_海底漩涡));
    Progress() = 399;
    GameParty::ItemList().clear();
    GameParty::CityIndex() = CityIndex::永安城;
    explorer.Click(PutBeside(终点));
    EXPECT_EQ(driver.Text("副本翻牌Canvas/提示"), "请点击选择奖励，可领取3个奖励");
    driver.Press(escape);
    EXPECT_FALSE(driver.Shows("AlertCanvas"));
    KeepPicture("副本-牌背");

    // A second click on a card that turns doesn't count, nor does a fourth card.
    const auto& cards = driver.Find("副本翻牌Canvas/牌")->Children();
    for (const std::size_t card : {0, 0, 5, 2, 7})
        driver.Click(stage::Canvas::ToWindow(cards.at(card)->ScenePosition()));
    EXPECT_TRUE(GameParty::ItemList().empty());
    stage::Input::FeedKey(enter, true);
    EXPECT_TRUE(driver.WaitFor([] { return GameParty::GetItemListWithType(ItemType::装备).size() == 3; }, 1));
    driver.ClickAgain();
    driver.Wait(1.5f);
    EXPECT_TRUE(driver.Shows("副本翻牌Canvas"))
        << "the hand that has turned the last card still holds the key";
    stage::Input::FeedKey(enter, false);
    EXPECT_TRUE(driver.WaitFor(
        [this] { return driver.Text("副本翻牌Canvas/提示") == "点击任意位置，即可退出界面"; }, 1));
    KeepPicture("副本-翻牌");
    EXPECT_EQ(GameParty::GetItemListWithType(ItemType::装备).size(), 3u);

    driver.Press(escape);
    Arrive();
    EXPECT_FALSE(driver.Shows("AlertCanvas"));
    EXPECT_EQ(stage::Scenes::Current(), static_cast<int>(SceneIndex::CityScene));
    EXPECT_EQ(GameParty::StatisticsData().SPCompleteCount, 1);
    EXPECT_EQ(GameParty::StatisticsData().SPRewardCount, 3);
}

TEST_F(Delving, TheKeyThatEndsANarrationDoesNotAskToLeave)
{
    ASSERT_TRUE(explorer.Enter(关外_山寨));
    std::ignore = Story::Overlay("山风过处，寨旗猎猎。", 0, 0);
    for (int presses = 0; presses < 100 && TempSceneCanvas::isActive(); ++presses)
    {
        driver.Press(escape);
        ASSERT_FALSE(driver.Shows("AlertCanvas"));
    }
    EXPECT_FALSE(TempSceneCanvas::isActive());
}

TEST_F(Delving, ScenesOnArrivalAreToldOnce)
{
    Story::Accept(GameTaskIndex::救洛羽);
    Story::Set(VariableIndex::最终决战, 3);
    for (const SecretPlaceIndex dungeon : {关外_蝎子洞, 西蜀_魔渊})
        for (const bool first : {true, false})
        {
            ASSERT_TRUE(explorer.Enter(dungeon));
            EXPECT_EQ(player.lines.empty(), !first) << NameOf(dungeon);
        }
    EXPECT_EQ(Story::Get(VariableIndex::救洛羽), 1);
    EXPECT_EQ(Story::Get(VariableIndex::最终决战), 5);
}

TEST_F(Delving, ADungeonWithoutALayoutLetsThePartyOut)
{
    GameParty::CityIndex() = CityIndex::灵汐派;
    ASSERT_TRUE(explorer.Enter(SecretPlaceIndex::Null));
    EXPECT_FALSE(GameParty::InSecretPlace());
    EXPECT_EQ(stage::Scenes::Current(), static_cast<int>(SceneIndex::CityScene));
    EXPECT_EQ(std::exchange(errors.said, {}).size(), 1u);
}
