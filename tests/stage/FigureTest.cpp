#include "Figure.h"
#include "Log.h"
#include "Painter.h"
#include "Scenes.h"
#include "Stage.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

using namespace stage;

namespace
{

using Lines = std::vector<std::string>;

Pixels PictureOf(Figure& figure, float wide = 1)
{
    const auto paint = [&](Painter& painter)
    {
        figure.Draw(painter, Affine::Move({100, 190}) * Affine::Scale(wide * 150, -150));
    };
    return Pictures::Read(*Pictures::Painted(200, 200, paint));
}

class FigureTest : public testing::Test
{
protected:
    void SetUp() override
    {
        ASSERT_TRUE(Stage::Open({.title = "test", .withWindow = false}));
        Log::Listen(
            [this](LogLevel level, const std::string& line)
            {
                if (level >= LogLevel::Warning)
                    complaints.push_back(line);
            });
    }
    void TearDown() override
    {
        Log::Listen({});
        Stage::Close();
    }

    static Figure& Actor(const std::string& name)
    {
        return Scenes::Root().AddChild("actor").Add<Figure>(name);
    }

    Lines complaints;
};

TEST_F(FigureTest, ATrackPlaysOnceUnlessItLoopsOrIsHeld)
{
    for (const float speed : {0.5f, 1.f, 100.f})
    {
        Figure& figure = Actor("zud");
        figure.speed = speed;
        figure.Play("attack");
        const float length = figure.FindTrack("attack")->motion->seconds / speed;
        for (float played = 0; played < length - 0.02f; played += 0.01f)
        {
            EXPECT_FALSE(figure.IsOver()) << played << " at speed " << speed;
            Stage::Frame(0.01f);
        }
        figure.paused = true;
        Stage::Frame(0.1f);
        EXPECT_EQ(figure.IsOver(), false);
        figure.paused = false;
        Stage::Frame(0.1f);
        EXPECT_TRUE(figure.IsOver());
        EXPECT_EQ(figure.Track(), "attack");

        figure.Play("attack", true);
        for (int i = 0; i < 50; ++i)
            Stage::Frame(0.1f);
        EXPECT_FALSE(figure.IsOver());
    }
}

TEST_F(FigureTest, SkinsChangeOnlyWhatTheySayAndTheTrackGoesOn)
{
    Figure& figure = Actor("岩刚");
    EXPECT_TRUE(figure.HasSkin("红斧"));
    EXPECT_FALSE(figure.HasSkin("金斧"));
    figure.Play("attack");
    for (float left = figure.FindTrack("attack")->motion->seconds; left > 0.05f; left -= 0.05f)
        Stage::Frame(0.05f);
    const Rect plain = figure.Bounds();
    figure.Wear({"红斧"});
    EXPECT_EQ(figure.Track(), "attack");
    EXPECT_EQ(figure.Bounds(), plain);
    EXPECT_FALSE(figure.IsOver());
    Stage::Frame(0.1f);
    EXPECT_TRUE(figure.IsOver());
    EXPECT_TRUE(complaints.empty());
    EXPECT_EQ(Costume("岳千山九黎剑", {}).Cell("weapon"), "九黎剑"); // not the skin 剑
}

TEST_F(FigureTest, ASkinChangesItsColoursAndComesOffAgain)
{
    Figure& figure = Actor("岩刚");
    const Pixels plain = PictureOf(figure);
    figure.Wear({"红斧"});
    const Pixels red = PictureOf(figure);
    EXPECT_NE(red.data, plain.data);
    figure.Wear({});
    EXPECT_EQ(PictureOf(figure).data, plain.data);
}

// How many of the figure's pixels lie left and right of where it stands.
std::pair<int, int> SidesOf(const Pixels& pixels)
{
    std::pair<int, int> sides{};
    for (int y = 0; y < pixels.height; ++y)
        for (int x = 0; x < pixels.width; ++x)
            if (pixels.At(x, y) >> 24)
                ++(x < pixels.width / 2 ? sides.first : sides.second);
    return sides;
}

TEST_F(FigureTest, ANegativeScaleTurnsItRound)
{
    Figure& figure = Actor("zud");
    const auto right = SidesOf(PictureOf(figure)), left = SidesOf(PictureOf(figure, -1));
    EXPECT_GT(right.second, right.first); // the sword points ahead
    EXPECT_NEAR(right.second, left.first, 60);
    EXPECT_NEAR(right.first, left.second, 60);
}

TEST_F(FigureTest, AWeaponAtRestNoLongerPointsAhead)
{
    for (const char* name : {"zud", "紫夜", "牛半山", "凛月", "强盗盾"})
    {
        Figure& figure = Actor(name);
        const auto ready = SidesOf(PictureOf(figure));
        figure.atRest = true;
        const auto resting = SidesOf(PictureOf(figure));
        EXPECT_LT(resting.second, ready.second) << name;
    }
}

TEST_F(FigureTest, UnknownNamesAreLoggedAndHarmless)
{
    Figure& figure = Actor("从无此人");
    EXPECT_TRUE(complaints.empty()) << complaints.front();
    EXPECT_GT(figure.Bounds().height, 0.5f);
    figure.Play("翻跟头");
    EXPECT_EQ(figure.Track(), "idle");
    ASSERT_EQ(complaints.size(), 1u);
    EXPECT_NE(complaints[0].find("翻跟头"), std::string::npos);
    figure.Wear({"绿斧"});
    ASSERT_EQ(complaints.size(), 2u);
    EXPECT_NE(complaints[1].find("绿斧"), std::string::npos);
    EXPECT_TRUE(Costume::Exists("强盗") && Costume::Exists("强盗弓"));
    EXPECT_FALSE(Costume::Exists("强盗工") || Costume::Exists("从无此人"));
}

TEST(Wardrobe, EveryDyeIsAskedForEvenOneLeftOpen)
{
    Lines asked;
    const auto dyed = Dyed("<path fill='&robe;'/><path fill='&sash", // no ; behind it
                           [&](const std::string& dye)
                           {
                               asked.push_back(dye);
                               return "#808080";
                           });
    EXPECT_EQ(asked, (Lines{"robe", "sash"}));
    EXPECT_EQ(dyed, "<path fill='#808080'/><path fill='#808080");
}

// Dresses everybody: a misspelt garment, dye, build or movement is logged.
TEST_F(FigureTest, EveryRowOfTheTablesHoldsTogether)
{
    const std::vector<std::string> names = Costume::Names();
    EXPECT_GT(names.size(), 60u);
    for (const std::string& name : names)
    {
        const auto look = Look::Of(name);
        EXPECT_FALSE(look->Bounds().Empty()) << name;
        for (const char* track : {"idle", "walk", "attack", "skill1", "skill2", "skill3", "skill4", "hurt",
                                  "stagger", "prop", "swim", "death"})
            EXPECT_TRUE(look->Find(track)) << name << " has no " << track;
        for (const char* track : {"attack", "skill1", "skill2", "skill3", "skill4", "prop"})
            EXPECT_FALSE(look->Find(track)->events.empty()) << name << " " << track;
    }
    EXPECT_EQ(complaints, Lines{});
}

} // namespace
