#include "Files.h"
#include "Scenes.h"
#include "Settings.h"
#include "Stage.h"
#include "config/SystemConfig.h"
#include "foundation/effects/RVAnimation.h"
#include "foundation/effects/RVTimer.h"

#include <gtest/gtest.h>

using namespace stage;

namespace
{

class TimersTest : public testing::Test
{
protected:
    void SetUp() override
    {
        Files::SetDataFolder(testing::TempDir() + "timers");
        Settings::Reload();
        SystemConfig::SetBattleAccelerate(1);
        ASSERT_TRUE(Stage::Open({.title = "test", .withWindow = false}));
    }
    void TearDown() override { Stage::Close(); }

    // In frames of a hundredth of a second.
    static void Pass(float seconds)
    {
        for (int i = 0; i < static_cast<int>(seconds * 100 + 0.5f); ++i)
            Stage::Frame(0.01f);
    }
};

TEST_F(TimersTest, BattleTimersFollowTheBattleSpeed)
{
    for (const int speed : {1, 2})
    {
        SystemConfig::SetBattleAccelerate(speed);
        std::vector<int> ticks;
        RVTimer::StartBattleTimer(0.2f, 3, [&](RVTimerData& timer) { ticks.push_back(timer.currentCount); });
        EXPECT_TRUE(ticks.empty());
        Pass(0.04f);
        EXPECT_EQ(ticks.size(), 1u);
        Pass(0.22f);
        EXPECT_EQ(ticks.size(), speed == 1 ? 2u : 3u);
        Pass(1);
        EXPECT_EQ(ticks, (std::vector{1, 2, 3}));
        EXPECT_TRUE(RVCommonObject::CommonObject().Get<RVTimer>().timerDataList.empty());
    }
}

TEST_F(TimersTest, AnEndlessTimerEndsByItsCallbackOrItsScene)
{
    int calls = 0, lasting = 0;
    RVTimer::StartTimer(0, 0,
                        [&](RVTimerData& timer)
                        {
                            if (++calls == 4)
                                timer.repeatCount = 1;
                        });
    RVTimer::StartDontDestroyTimer(0, -1, [&](RVTimerData&) { ++lasting; });
    int lost = 0;
    RVTimer::StartDelay(0.5f, [&](RVTimerData&) { ++lost; });
    Pass(0.2f);
    EXPECT_EQ(calls, 4);
    Scenes::Describe(1, {.name = "next", .build = [](Object&) {
                         }});
    Scenes::Load(1);
    Pass(0.5f);
    EXPECT_EQ(lost, 0);
    EXPECT_GT(lasting, 60);
}

TEST_F(TimersTest, MovesArriveExactlyAndChain)
{
    Object& stone = Scenes::Root().AddChild("stone");
    std::vector<Vec3> stops;
    const auto stop = [&]
    {
        stops.push_back(stone.position);
    };
    RVAnimation::MovePositionWithTime(stone, {9, 9}, 1, false, [] { ADD_FAILURE() << "was replaced"; });
    RVAnimation::MovePositionWithTime(stone, {2, 0}, 0.4f, false, Vec3{0, 3}, ParabolaType::Rise,
                                      [&]
                                      {
                                          stop();
                                          RVAnimation::MovePositionWithSpeed(stone, stone.position, 5, true,
                                                                             stop);
                                      });
    Pass(0.2f);
    EXPECT_GT(stone.position.y, 1.5f) << "rises fast at first";
    Pass(0.3f);
    EXPECT_EQ(stops, (std::vector{Vec3{2, 3}, Vec3{2, 3}}));
}

TEST_F(TimersTest, ThrownThingsFaceTheirWay)
{
    Object& knife = Scenes::Root().AddChild("knife");
    RVAnimation::MovePositionWithSpeed(knife, {0, -4}, 2, true, {});
    EXPECT_FLOAT_EQ(knife.euler.z, -90);
    RVAnimation::MovePositionWithTime(knife, {4, 0}, 1, true, Vec3{0, 1}, {});
    EXPECT_GT(knife.euler.z, -90) << "starts upwards";
    Pass(0.9f);
    EXPECT_LT(knife.position.x, 4);
}

} // namespace
