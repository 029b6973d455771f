#include "Log.h"
#include "Scenes.h"
#include "Stage.h"
#include "Time.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <string>
#include <vector>

using namespace stage;

namespace
{

std::vector<std::string> notes;

class Diary : public Component
{
public:
    void OnMade() override { notes.push_back("made"); }
    void OnStart() override { notes.push_back("start"); }
    void OnShown() override { notes.push_back("shown"); }
    void OnHidden() override { notes.push_back("hidden"); }
    void OnFrame() override { notes.push_back("frame"); }
    void OnDestroyed() override { notes.push_back("destroyed"); }
};

class Clumsy : public Component
{
    void OnFrame() override { throw std::runtime_error("stumbled"); }
};

class StageTest : public testing::Test
{
protected:
    void SetUp() override
    {
        notes.clear();
        ASSERT_TRUE(Stage::Open({.title = "test", .withWindow = false}));
    }
    void TearDown() override
    {
        Log::Listen({});
        Stage::Close();
    }
};

using Notes = std::vector<std::string>;

TEST_F(StageTest, ComponentsHearOfTheirLifeInOrder)
{
    Object& lamp = Scenes::Root().AddChild("lamp");
    const Handle<Diary> diary = lamp.Add<Diary>();
    Stage::Frame(0.01f);
    lamp.SetActive(false);
    Stage::Frame(0.01f);
    lamp.SetActive(true);
    lamp.Destroy();
    EXPECT_FALSE(diary);
    Stage::Frame(0.01f);
    EXPECT_EQ(notes, (Notes{"made", "shown", "start", "frame", "hidden", "shown", "hidden", "destroyed"}));
}

TEST_F(StageTest, AFailingCallbackIsLoggedAndTheFrameGoesOn)
{
    std::string error;
    Log::Listen([&](LogLevel level, const std::string& line)
                { error = level == LogLevel::Error ? line : error; });
    Scenes::Root().AddChild("fool").Add<Clumsy>();
    Scenes::Root().AddChild("sage").Add<Diary>();
    Stage::Frame(0.01f);
    EXPECT_EQ(notes.back(), "frame");
    EXPECT_NE(error.find("fool"), std::string::npos);
    EXPECT_NE(error.find("stumbled"), std::string::npos);
}

TEST_F(StageTest, HiddenChildrenAreFoundByPathAndName)
{
    Object& view = Scenes::Root().AddChild("view");
    Object& content = view.AddChild("Viewport").AddChild("Content");
    content.SetActive(false);
    EXPECT_EQ(view.Child("Viewport/Content"), &content);
    EXPECT_EQ(Scenes::Root().Search("Content"), &content);
    EXPECT_EQ(view.Child("Content"), nullptr);
}

TEST_F(StageTest, MovingUnderAnotherParentKeepsThePlaceSeen)
{
    Object& giant = Scenes::Root().AddChild("giant");
    giant.position = {10, 0, 5};
    giant.scale = {-2, 2};
    giant.euler.z = 90;
    Object& child = giant.AddChild("child");
    child.position = {1, 2, -1};
    const Affine before = child.Place();
    child.MoveTo(Scenes::Root());
    const Affine after = child.Place();
    for (const Vec2 corner : {Vec2{0, 0}, Vec2{1, 0}, Vec2{0, 1}})
        EXPECT_LT((before(corner) - after(corner)).Length(), 1e-4f);
    EXPECT_FLOAT_EQ(child.Depth(), 4);
}

Routine Count(int* steps)
{
    for (;;)
    {
        ++*steps;
        co_await Seconds(0.5f);
    }
}

Routine Nested(std::vector<std::string>* lines)
{
    const auto inner = [](std::vector<std::string>* out) -> Routine
    {
        co_await NextFixedStep();
        out->push_back("fixed");
        throw std::runtime_error("torn");
    };
    try
    {
        co_await inner(lines);
    }
    catch (const std::runtime_error& error)
    {
        lines->push_back(error.what());
    }
    co_await NextFrame();
    lines->push_back("end");
}

TEST_F(StageTest, RoutinesWaitAndEndWithTheirObject)
{
    Object& host = Scenes::Root().AddChild("host");
    int steps = 0;
    const RoutineRun run = host.Run(Count(&steps));
    EXPECT_EQ(steps, 1);
    for (int i = 0; i < 11; ++i)
        Stage::Frame(0.1f);
    EXPECT_EQ(steps, 3);
    host.SetActive(false);
    EXPECT_FALSE(run.Running());
    Stage::Frame(0.1f);
    EXPECT_EQ(steps, 3);
}

TEST_F(StageTest, RoutinesRunOthersAndCatchWhatTheyThrow)
{
    std::vector<std::string> lines;
    const RoutineRun run = Scenes::Root().AddChild("host").Run(Nested(&lines));
    Stage::Frame(0.01f);
    EXPECT_TRUE(lines.empty());
    for (int i = 0; i < 3; ++i)
        Stage::Frame(0.01f);
    EXPECT_EQ(lines, (Notes{"fixed", "torn", "end"}));
    EXPECT_FALSE(run.Running());
}

TEST_F(StageTest, ScenesLoadBetweenFramesInOrderAndSpareWhatLasts)
{
    for (const int index : {1, 2})
        Scenes::Describe(index, {.name = "scene" + std::to_string(index),
                                 .build = [](Object& scene)
                                 {
                                     scene.AddChild("actor").Add<Diary>();
                                 }});
    const Handle<Object> lost = Scenes::Root().AddChild("lost"), kept = Scenes::Root().AddChild("kept");
    kept->Persist();
    Scenes::Load(1);
    const auto background = Scenes::LoadInBackground(2);
    EXPECT_TRUE(lost);
    Stage::Frame(0.01f);
    EXPECT_EQ(Scenes::Current(), 1);
    EXPECT_FALSE(lost);
    EXPECT_TRUE(kept);
    EXPECT_FALSE(background->Done());
    Stage::Frame(0.01f);
    EXPECT_EQ(Scenes::Current(), 2);
    EXPECT_TRUE(background->Done());
    EXPECT_EQ(notes, (Notes{"made", "shown", "start", "frame", "hidden", "destroyed", "made", "shown",
                            "start", "frame"}));
}

} // namespace
