#include "foundation/telling/Story.h"
#include "Clips.h"
#include "Driver.h"
#include "Files.h"
#include "Settings.h"
#include "config/names/ItemIndex.h"
#include "foundation/telling/EventCallback.h"
#include "foundation/views/AlertViewManager.h"
#include "model/GameItem.h"
#include "ui/pictures/ItemPlates.h"
#include "ui/pictures/Seals.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <stdexcept>

using namespace stage;
using namespace Story;

namespace
{

// What the story leaves behind; the same, however it was read.
struct End
{
    int road = -1, wine = -1, gold = 0, warned = 0;
    bool told = false;
    friend bool operator==(const End&, const End&) = default;
};

Script Inn(End* end)
{
    Speaker host(PicturePtr{}, "掌柜的"), guest(PicturePtr{}, "弈长风");
    Say(host, "客官里面请！外头这雨，怕是要下到天亮。");
    Say(guest, "一壶酒，<color=#E25959>两碟小菜</color>，再打听个人。");
    Say(host, "打听人？小店打听人，可比酒贵。");
    Say(guest, "多少？");
    Say(host, "不多，不多。");
    Say(host, "客官带剑，想是从灵汐派来的？");
    Say(guest, "你这掌柜，眼睛倒尖。");
    Say(host, "开店的，靠的就是这双眼。");
    Say(guest, "那你看，我该往哪边走？");
    co_await SayAndStay(host, "东边是官道，西边是山路。客官走哪边？");
    end->road = co_await Choose("官道", "山路");
    if (end->road == 1)
    {
        co_await SayAndStay(host, "山里冷，带壶酒？");
        end->wine = co_await Choose("带上", "不必");
    }
    co_await Show({.title = "获得了",
                   .gameRewards = GameRewards{.gold = 150, .items = {MakeItem(ItemIndex::止血草, 3)}}});
    end->gold += 150;
    std::ignore = Overlay("三更，雨还没有停。", "民居/长安城");
    AlertViewManager::ShowAlertView("提示", "窗外有人。", "知道了", [end] { ++end->warned; });
    co_await Say(host, "客官，当心！");
    HidePicture();
    end->told = true;
}

class StoryTest : public testing::Test
{
protected:
    void SetUp() override
    {
        Files::SetDataFolder(testing::TempDir() + "story");
        Settings::Reload();
        ItemPlates::Register();
        Seals::Register();
    }

    // Reads everything, or skips whatever can be skipped, until the story is over.
    static End Play(bool skips, const std::vector<const char*>& answers)
    {
        Driver driver;
        End end;
        Inn(&end).Start();
        auto answer = answers.begin();
        const char* folder = std::getenv("KIT_PICTURES");
        for (int step = 0; step < 400 && !end.told; ++step)
        {
            driver.Wait(0.1f);
            EXPECT_TRUE(Script::Running());
            if (folder && !skips && step % 4 == 3)
                driver.TakePicture(std::string(folder) + "/story" + std::to_string(100 + step) + ".png");
            if (driver.Shows("AlertCanvas") || driver.Shows("EventDisplayView"))
                driver.Press(13);
            else if (driver.Shows("交互选择视图") && answer != answers.end())
                EXPECT_TRUE(driver.ClickText(*answer++));
            else if (skips && driver.Shows("跳过"))
                driver.Click("跳过");
            else
                driver.Press(13);
        }
        EXPECT_FALSE(Script::Running());
        return end;
    }
};

TEST_F(StoryTest, EndsTheSameReadOrSkipped)
{
    const struct
    {
        std::vector<const char*> answers;
        End end;
    } cases[] = {
        {{"官道"}, {.road = 0, .gold = 150, .warned = 1, .told = true}},
        {{"山路", "不必"}, {.road = 1, .wine = 1, .gold = 150, .warned = 1, .told = true}},
    };
    for (const auto& [answers, end] : cases)
        for (const bool skips : {false, true})
            EXPECT_EQ(Play(skips, answers), end) << answers[0] << (skips ? " skipped" : " read");
}

Script Duel(int* told)
{
    co_await Say(nullptr, "好，我送你。看剑！");
    co_await Wait(2.2f);
    co_await Say(nullptr, "月下剑光来去。");
    ++*told;
    Reply<bool> read = Overlay("第二天……");
    co_await Wait(1); // until the view is dark
    ++*told;
    co_await read;
}

TEST_F(StoryTest, OnePressSkipsALineAndWhatIsActedUpToTheNextThingToRead)
{
    int told = 0;
    Driver driver;
    Duel(&told).Start();
    driver.Frames(2);
    driver.Click("跳过");
    EXPECT_EQ(told, 1);
    driver.Wait(1.1f);
    EXPECT_EQ(told, 2);
}

Script Journey(int* steps)
{
    ++*steps;
    co_await CityStarts();
    ++*steps;
}

TEST_F(StoryTest, AParkedStoryGoesOnInItsSceneOrNotAtAll)
{
    int steps = 0;
    Journey(&steps).Start();
    EXPECT_FALSE(Script::Running());
    EventCallback::RunSlot(EventCallback::worldSenceCallback);
    EXPECT_EQ(steps, 1);
    EventCallback::RunSlot(EventCallback::citySenceCallback);
    EXPECT_EQ(steps, 2);
    Journey(&steps).Start();
    EventCallback::ClearCallback();
    EventCallback::RunSlot(EventCallback::citySenceCallback);
    EXPECT_FALSE(Script::Running());
    EXPECT_EQ(steps, 3);
}

TEST_F(StoryTest, WhatFailsInItsSceneIsNotTriedAgainInTheNext)
{
    int tries = 0;
    EventCallback::citySenceCallback = [&]
    {
        ++tries;
        throw std::runtime_error("torn");
    };
    for (int scene = 0; scene < 2; ++scene)
        EventCallback::RunSlot(EventCallback::citySenceCallback);
    EXPECT_EQ(tries, 1);
}

TEST_F(StoryTest, ASceneTakesItsStoryWithIt)
{
    End end;
    {
        Driver driver;
        Inn(&end).Start();
        driver.Wait(1);
    }
    EXPECT_FALSE(Script::Running());
    EXPECT_FALSE(end.told);
}

Script Listen(int* heard)
{
    co_await Sound("没有这个声音");
    ++*heard;
    co_await Sound("轻功飞", 1, 2);
    ++*heard;
}

TEST_F(StoryTest, WaitsForASoundAtItsSpeedAndNotForAMissingOne)
{
    Driver driver;
    int heard = 0;
    Listen(&heard).Start();
    const float length = Clips::Length("Audio/BGS/轻功飞");
    driver.Wait(length * 0.4f);
    EXPECT_EQ(heard, 1);
    driver.Wait(length * 0.2f);
    EXPECT_EQ(heard, 2);
}

} // namespace
