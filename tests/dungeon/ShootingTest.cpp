#include "Box.h"
#include "Camera.h"
#include "Canvas.h"
#include "Input.h"
#include "Keys.h"
#include "config/names/SceneIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/SecretPlaceLotType.h"
#include "dungeon/Delving.h"
#include "dungeon/ShootRewards.h"
#include "dungeon/screens/shooting/ArrowPad.h"
#include "dungeon/screens/shooting/BlessBag.h"
#include "dungeon/screens/shooting/ShootGameManager.h"
#include "state/GameData.h"

using namespace stage;

class Shooting : public Delving
{
protected:
    void Enter(bool explained = true)
    {
        ASSERT_TRUE(explorer.Enter(SecretPlaceIndex::关中_树林));
        lot = PutBeside(SecretPlaceLotType::空地);
        Explorer::Lot(lot).PartyLotIndexUpdate();
        GameData::SetVariable(VariableIndex::小游戏提示, explained);
        GameParty::GotoScene(SceneIndex::ShootGameScene);
        Arrive();
    }
    static ShootGameManager& Range() { return *Scenes::Root().FindBelow<ShootGameManager>(); }
    static Vec2 Seen(Vec2 world) { return Camera::Main()->ToWindow(world); }

    // Closes the panel: the total is paid once, and the party is back on its lot.
    void CashIn()
    {
        const int due = GameParty::Gold() + Range().rewards.gold;
        driver.Wait(1);
        ASSERT_TRUE(driver.ClickText("确定"));
        Arrive();
        EXPECT_FALSE(EventDisplayView::GetInstanceActive());
        EXPECT_EQ(GameParty::Gold(), due);
        EXPECT_EQ(Scenes::Current(), static_cast<int>(SceneIndex::SecretPlaceScene));
        EXPECT_EQ(Explorer::Pos(), lot);
    }

    GridPos lot;
};

TEST_F(Shooting, TheFirstGameIsExplainedAndEndsWithItsLastArrow)
{
    Enter(false);
    driver.Wait(3);
    KeepPicture("射箭-讲解");
    EXPECT_FALSE(Range().gameStart);
    for (int clicks = 0; clicks < 12 && !Range().gameStart; clicks++)
    {
        driver.Click(Seen({0, 0}));
        driver.ClickAgain();
        driver.Wait(0.5f);
    }
    EXPECT_EQ(GameData::GetVariable(VariableIndex::小游戏提示), 1);
    EXPECT_EQ(driver.Text("箭数"), "弓箭：20");

    // A click in every other frame also shoots arrows in the frame in which they are nocked.
    int won = 0;
    for (int clicks = 0; clicks < 2000 && Range().gameStart; clicks++)
    {
        driver.Click(Seen({2, 2}));
        if (Range().rewards.gold > std::exchange(won, Range().rewards.gold))
        {
            driver.Frames(6);
            KeepPicture("射箭-命中");
        }
    }
    EXPECT_EQ(driver.Text("箭数"), "弓箭：0");
    EXPECT_NEAR(Range().currrentDruation, ShootGameManager::totalDruation - 11, 1.5);
    EXPECT_GT(won, 0);
    CashIn();
}

TEST_F(Shooting, TheBowKeepsToItsArcAndTheTimeRunsOut)
{
    Enter();
    const Object& bow = Range().arrowPad->Owner();
    for (const Vec2 way : {Vec2{3, 3}, Vec2{6, 1}, Vec2{0, -1}, Vec2{-6, 1}})
    {
        driver.PointAt(Seen(Vec2(bow.ScenePosition()) + way));
        driver.Wait(1);
        EXPECT_NEAR(bow.euler.z, 45, 0.5);
    }
    KeepPicture("射箭");
    ASSERT_TRUE(driver.WaitFor([] { return !Range().gameStart; }, ShootGameManager::totalDruation));
    EXPECT_EQ(driver.Text("时间"), "剩余时间0");
    CashIn();
}

TEST_F(Shooting, TheKeysHaveTheBowUntilThePointerMoves)
{
    Enter();
    const Object& bow = Range().arrowPad->Owner();
    const Vec2 above = Vec2(bow.ScenePosition()) + Vec2{0, 3};
    driver.PointAt(Seen(above));
    driver.Hold(keyLeft, 0.5f);
    driver.Wait(0.5f);
    EXPECT_NEAR(bow.euler.z, 135, 3);
    driver.Press(keySpace);
    EXPECT_EQ(driver.Text("箭数"), "弓箭：19");
    driver.Hold(keyRight, 3);
    EXPECT_EQ(bow.euler.z, 20);
    driver.PointAt(Seen(above + Vec2{3, 0}));
    driver.Frames(1);
    EXPECT_NEAR(bow.euler.z, 45, 0.5);
    // The wheel's button shoots nothing.
    for (const auto& [button, left] : {std::pair(2, "19"), {1, "18"}, {0, "17"}})
    {
        driver.Wait(0.6f);
        driver.ClickAgain(button);
        EXPECT_EQ(driver.Text("箭数"), std::string("弓箭：") + left);
    }
    driver.Hold(keyLeft, 0.6f);
    driver.PointAt(stage::Input::Pointer() + Vec2{2, -1}); // the hand trembles
    driver.ClickAgain();
    EXPECT_GT(bow.euler.z, 90) << "the arrow goes where the sight points";
}

TEST_F(Shooting, ABagPaysOnceAndTheGameEndsOnce)
{
    Enter();
    driver.Wait(2);
    const auto anyBag = []
    {
        return Scenes::Root().FindBelow<BlessBag>(false);
    };
    BlessBag* bag = anyBag();
    bag->CallBack(true);
    const int won = Range().rewards.gold;
    bag->CallBack(true);
    EXPECT_GE(won, 6) << "by the dungeon's level";

    Range().GameEnd();
    Range().GameEnd();
    anyBag()->CallBack(true);
    EXPECT_EQ(Range().rewards.gold, won);
    CashIn();
}

TEST_F(Shooting, WhoeverShootsOnReadsWhatTheyHaveWon)
{
    Enter();
    driver.Wait(1);
    Range().rewards.gold = 7;
    Range().GameEnd();
    driver.Frames(1);
    const Vec2 button = Canvas::ToWindow(Bind<Box>(*driver.Find("EventDisplayView"), "按钮").SceneCentre());
    // Goes on shooting five times a second, by keys and by taps on the range and on the button.
    for (int shots = 0; shots < 8; shots++)
    {
        for (const int key : {keySpace, keyEscape, keyLeft, keyReturn})
            driver.Press(key);
        for (const Vec2 place : {Seen({2, 2}), button})
        {
            Input::FeedPointer(place);
            driver.ClickAgain();
        }
        ASSERT_TRUE(EventDisplayView::GetInstanceActive()) << "after " << shots;
    }
    KeepPicture("射箭-所得");
    driver.Wait(1);
    driver.Press(keySpace);
    EXPECT_FALSE(EventDisplayView::GetInstanceActive());
    Arrive();
    EXPECT_EQ(Scenes::Current(), static_cast<int>(SceneIndex::SecretPlaceScene));
}

TEST_F(Shooting, WhoeverClosesTheGameOnTheirShotsHasWonThem)
{
    Enter();
    driver.Wait(1);
    Range().rewards.gold = 7;
    const int before = GameParty::Gold();
    Range().GameEnd();
    GainPanel::TakeAllAsRead();
    EXPECT_EQ(GameParty::Gold(), before + 7);
}

TEST_F(Shooting, BagsPayByLevelAndGrade)
{
    using enum SecretPlaceIndex;
    const struct
    {
        SecretPlaceIndex place;
        int grade, gold, extras; // in a thousand
    } cases[] = {
        {关外_树林1, 0, 4, 80}, {关中_树林, 1, 9, 120}, {中原_树林, 2, 16, 250}, {东海_龙宫, 3, 36, 1000}};
    for (const auto& [place, grade, gold, extras] : cases)
    {
        int found = 0;
        for (int hits = 0; hits < 1000; hits++)
        {
            const GameRewards hit = DrawBlessBagRewards(SecretPlace(place), grade);
            ASSERT_EQ(hit.gold, gold);
            found += !hit.items.empty();
        }
        EXPECT_NEAR(found, extras, grade == 3 ? 0 : 35) << grade;
    }
}
