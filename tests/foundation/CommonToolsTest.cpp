#include "foundation/CommonTools.h"
#include "Object.h"
#include "Random.h"
#include "foundation/Listeners.h"
#include "foundation/Once.h"

#include <gtest/gtest.h>

using namespace CommonTools;

TEST(CommonTools, WritesNumbersAsTheViewsShowThem)
{
    EXPECT_EQ(GetKeyWithPos({-3, 7}), "-3_7");
    EXPECT_EQ(GetPercentString(0.1234f), "12.3%");
    EXPECT_EQ(GetPercentString(-0.25f), "-25%");
    EXPECT_EQ(GetPercentString(0.5f, 2), "50%");
    const std::pair<std::int64_t, const char*> counts[] = {
        {9'999, "9999"},      {10'000, "1万"},         {12'399, "1.23万"},
        {100'000'000, "1亿"}, {123'456'789, "1.23亿"}, {-50'000, "-50000"},
    };
    for (const auto& [count, text] : counts)
        EXPECT_EQ(GetNumString(count), text);
    const std::pair<int, const char*> numerals[] = {
        {0, "零"},
        {7, "七"},
        {10, "十"},
        {15, "十五"},
        {20, "二十"},
        {21, "二十一"},
        {100, "一百"},
        {101, "一百零一"},
        {110, "一百一十"},
        {1001, "一千零一"},
        {10'010, "一万零一十"},
    };
    for (const auto& [number, text] : numerals)
        EXPECT_EQ(NumConvertToChinese(number), text);
    EXPECT_EQ(GetRomeNum(4), "Ⅳ");
    EXPECT_EQ(GetRomeNum(11), "");
}

TEST(CommonTools, ColoursText)
{
    EXPECT_EQ(GetColorTextString({1, 0, 0.5f}, "甲"), "<color=#FF0080>甲</color>");
    EXPECT_EQ(GetColorTextString({0, 0, 0}, 40, "甲"), "<color=#000000><size=40>甲</size></color>");
    EXPECT_EQ(ColorCode(GetColorFromString("#3F7f7880")), "3F7F78");
    EXPECT_FLOAT_EQ(GetColorFromString("#3F7f7880").a, 128 / 255.f);
}

TEST(CommonTools, RoundsByChance)
{
    stage::Random::Seed(1);
    EXPECT_EQ(GetRandomInt(2), 2);
    int up = 0;
    for (int i = 0; i < 4000; ++i)
        up += GetRandomInt(2.25f) == 3;
    EXPECT_NEAR(up, 1000, 120);
}

TEST(CommonTools, TurnsObjectsOnTopOfTheirPresentTurn)
{
    stage::Object arrow;
    arrow.euler = {0, 0, 30};
    SetRotationToVector(arrow, {0, -2});
    EXPECT_FLOAT_EQ(arrow.euler.z, -60);
    EXPECT_FLOAT_EQ(AngleOf({-1, -0.f}), 180);
}

TEST(Once, RunsExactlyOnceAlsoWhenDropped)
{
    std::vector<int> results;
    const auto record = [&](int result)
    {
        results.push_back(result);
    };
    {
        const Once<int> called(record, -1);
        called(1);
        called(2);
        const Once<int> dropped(record, -1);
        const Once<int> cancelled(record, -1);
        cancelled.Cancel();
    }
    EXPECT_EQ(results, (std::vector{1, -1}));
}

TEST(Listeners, HearInOrderUntilTheyLetGo)
{
    Listeners<int> gold;
    std::vector<int> heard;
    auto first = gold.Add([&](int value) { heard.push_back(value); });
    const auto second = gold.Add(
        [&](int value)
        {
            heard.push_back(-value);
            first.reset();
        });
    gold.Call(1);
    gold.Call(2);
    EXPECT_EQ(heard, (std::vector{1, -1, -2}));
}

TEST(Listeners, ADestroyedComponentHearsNothingMore)
{
    stage::Object scene;
    stage::Object& purse = scene.AddChild("purse");
    Listeners<int> gold;
    std::vector<int> heard;
    const auto listening =
        gold.Add(purse.Add<stage::Component>(), [&](int value) { heard.push_back(value); });
    gold.Call(1);
    purse.Destroy();
    gold.Call(2);
    EXPECT_EQ(heard, std::vector{1});
}
