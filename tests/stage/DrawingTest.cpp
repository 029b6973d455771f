#include "Box.h"
#include "Camera.h"
#include "Line.h"
#include "Log.h"
#include "Painter.h"
#include "Picture.h"
#include "PictureCache.h"
#include "Raster.h"
#include "Resources.h"
#include "Scenes.h"
#include "Sprite.h"
#include "Stage.h"
#include "Window.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

using namespace stage;

// Graphics drivers leave some memory behind when they are unloaded.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:<unknown module>";
}

namespace
{

constexpr std::uint32_t red = 0xffff0000, green = 0xff00ff00, blue = 0xff0000ff, white = 0xffffffff;

// Red and green above blue and white, each a square of so many pixels.
PicturePtr Quarters(int side = 1)
{
    Pixels pixels(2 * side, 2 * side);
    for (int y = 0; y < 2 * side; ++y)
        for (int x = 0; x < 2 * side; ++x)
            pixels.At(x, y) = y < side ? (x < side ? red : green) : (x < side ? blue : white);
    return Pictures::Make(pixels);
}

Pixels Painted(int width, int height, const std::function<void(Painter&)>& paint)
{
    return Pictures::Read(*Pictures::Painted(width, height, paint));
}

// A scene seen by a camera at one pixel for each unit, its middle at 640, 360.
class DrawingTest : public testing::Test
{
protected:
    void SetUp() override
    {
        ASSERT_TRUE(Stage::Open({.title = "test", .withWindow = false}));
        camera = Scenes::Root().AddChild("camera").Add<Camera>();
        camera->halfHeight = 360;
    }
    void TearDown() override
    {
        Log::Listen({});
        Stage::Close();
    }
    static Sprite& AddSprite(const PicturePtr& picture, Vec3 position = {})
    {
        Object& object = Scenes::Root().AddChild("sprite");
        object.position = position;
        Sprite& sprite = object.Add<Sprite>(picture);
        sprite.pixelsPerUnit = 1;
        return sprite;
    }
    Handle<Camera> camera;
};

using Corners = std::array<std::uint32_t, 4>;

Corners CornersAbout(const Pixels& pixels, int x, int y, int reach = 1)
{
    return {pixels.At(x - reach, y - reach), pixels.At(x + reach - 1, y - reach),
            pixels.At(x - reach, y + reach - 1), pixels.At(x + reach - 1, y + reach - 1)};
}

TEST_F(DrawingTest, SpritesTurnAndMirror)
{
    const struct
    {
        bool flipX, flipY;
        float turn;
        Corners seen;
    } cases[] = {
        {false, false, 0, {red, green, blue, white}},  {true, false, 0, {green, red, white, blue}},
        {false, true, 0, {blue, white, red, green}},   {false, false, 90, {green, white, red, blue}},
        {true, false, 180, {blue, white, red, green}},
    };
    Sprite& sprite = AddSprite(Quarters());
    for (const auto& one : cases)
    {
        sprite.flipX = one.flipX;
        sprite.flipY = one.flipY;
        sprite.Owner().euler.z = one.turn;
        EXPECT_EQ(CornersAbout(Stage::Paint(), 640, 360), one.seen) << one.flipX << one.flipY << one.turn;
    }
}

TEST_F(DrawingTest, TheDeepestIsDrawnFirstAndControlsAreNot)
{
    AddSprite(Pictures::Make(Pixels(8, 8, red)), {0, 0, 1});
    AddSprite(Pictures::Make(Pixels(4, 4, green)), {0, 0, -1});
    AddSprite(Pictures::Make(Pixels(16, 16, blue)), {0, 0, 2});
    AddSprite(Pictures::Make(Pixels(32, 32, white)), {0, 0, -5}).Owner().Add<Box>();
    const Pixels seen = Stage::Paint();
    EXPECT_EQ(seen.At(640, 360), green);
    EXPECT_EQ(seen.At(643, 360), red);
    EXPECT_EQ(seen.At(646, 360), blue);
    EXPECT_NE(seen.At(650, 360), white);
}

TEST_F(DrawingTest, TheCameraFollowsWithinItsBounds)
{
    Object& hero = Scenes::Root().AddChild("hero");
    hero.position = {100, 50};
    camera->follow = hero;
    Stage::Frame(0.02f);
    EXPECT_EQ(camera->Seen().Centre(), (Vec2{100, 50}));
    EXPECT_EQ(camera->ToWindow({100, 50}), (Vec2{640, 360}));
    EXPECT_EQ(camera->ToWorld({641, 350}), (Vec2{101, 60}));

    camera->bounds = Rect{-700, -400, 1400, 800};
    EXPECT_EQ(camera->Seen().Centre(), (Vec2{60, 40}));
    camera->bounds = Rect{0, 0, 10, 2000};
    EXPECT_EQ(camera->Seen().Centre(), (Vec2{5, 360}));

    // When the followed object is gone, the camera stays at the object's last place.
    camera->bounds.reset();
    hero.Destroy();
    EXPECT_EQ(camera->Seen().Centre(), (Vec2{100, 50}));
}

TEST_F(DrawingTest, ACameraPaintsPicturesInItsColours)
{
    AddSprite(Quarters(4));
    camera->hueShift.hue = 1.f / 3;
    camera->halfHeight = 5;
    const PicturePtr map = Pictures::Painted(20, 10, [&](Painter& painter) { camera->Paint(painter); });
    EXPECT_EQ(CornersAbout(Pictures::Read(*map), 10, 5, 3), (Corners{green, blue, red, white}));
}

TEST(Painters, TintMultipliesAndMixesByAlpha)
{
    const PicturePtr picture = Pictures::Make(Pixels(4, 4, 0xffff8040));
    const Pixels seen = Painted(8, 4,
                                [&](Painter& painter)
                                {
                                    painter.Fill({}, {4, 0, 4, 4}, Color::Hex(0x0000ff));
                                    painter.Draw(picture, {}, {0, 0, 4, 4}, {0.5f, 1, 0, 1});
                                    painter.Draw(picture, {}, {4, 0, 4, 4}, {1, 1, 1, 0.5f});
                                });
    const Color tinted = FromPixel(seen.At(1, 1)), mixed = FromPixel(seen.At(5, 1));
    EXPECT_NEAR(tinted.r, 0.5f, 0.01f);
    EXPECT_NEAR(tinted.g, 0.5f, 0.01f);
    EXPECT_EQ(tinted.b, 0);
    EXPECT_NEAR(mixed.r, 0.5f, 0.01f);
    EXPECT_NEAR(mixed.b, 0.625f, 0.01f);
    EXPECT_EQ(mixed.a, 1);
}

TEST(Painters, NothingLeavesTheInnermostClip)
{
    const auto fill = [](Painter& painter, std::uint32_t color)
    {
        painter.Fill({}, {0, 0, 10, 1}, FromPixel(color));
    };
    const Pixels seen = Painted(10, 1,
                                [&](Painter& painter)
                                {
                                    painter.PushClip({1, 0, 6, 1});
                                    fill(painter, red);
                                    painter.PushClip({5, 0, 5, 1});
                                    fill(painter, green);
                                    painter.PopClip();
                                    painter.PushClip({2, 0, 1, 1});
                                    fill(painter, blue);
                                    painter.PopClip();
                                    painter.PopClip();
                                });
    EXPECT_EQ(seen.data, (std::vector<std::uint32_t>{0, red, blue, red, red, green, green, 0, 0, 0}));
}

TEST(Painters, WhatIsShownSmallIsTheMeanOfItsPixels)
{
    Pixels board(256, 256);
    for (int y = 0; y < 256; ++y)
        for (int x = 0; x < 256; ++x)
            board.At(x, y) = (x ^ y) & 1 ? white : 0xff000000;
    const PicturePtr picture = Pictures::Make(board);
    const Pixels seen = Painted(20, 20, [&](Painter& painter) { painter.Draw(picture, {}, {0, 0, 20, 20}); });
    for (const std::uint32_t pixel : seen.data)
        EXPECT_NEAR(FromPixel(pixel).r, 0.5f, 0.02f);
}

// Bent quadrangles fall into two halves, which must neither gape nor overlap.
TEST(Painters, ABentQuadrangleHasNoSeam)
{
    const Pixels seen = Painted(40, 40,
                                [](Painter& painter)
                                {
                                    painter.Quad(Pictures::White(), {{{2, 1}, {38, 4}, {30, 37}, {5, 30}}},
                                                 {{{0, 0}, {1, 0}, {1, 1}, {0, 1}}}, {1, 1, 1, 0.5f});
                                });
    int inside = 0;
    for (const std::uint32_t pixel : seen.data)
    {
        EXPECT_TRUE(pixel == 0 || pixel == 0x80808080) << std::hex << pixel;
        inside += pixel != 0;
    }
    EXPECT_NEAR(inside, 958, 10);
}

TEST(Painters, WhereALineBendsNothingIsDrawnTwice)
{
    const Pixels seen = Painted(60, 60, [](Painter& painter)
                                { painter.Path({}, {{5, 10}, {40, 10}, {40, 50}}, 8, {1, 1, 1, 0.5f}); });
    EXPECT_EQ(*std::max_element(seen.data.begin(), seen.data.end()), 0x80808080);
    EXPECT_EQ(seen.At(42, 8), 0x80808080);
    EXPECT_EQ(seen.At(20, 20), 0);
}

// Much of what a frame may hold.
void PaintSamples(Painter& painter)
{
    Pixels waves(300, 200);
    for (int y = 0; y < waves.height; ++y)
        for (int x = 0; x < waves.width; ++x)
            waves.At(x, y) =
                ToPixel({0.5f + 0.5f * std::sin(static_cast<float>(x) / 9), static_cast<float>(y) / 200, 0.3f,
                         std::min(1.f, static_cast<float>(x) / 150)});
    const PicturePtr picture = Pictures::Make(waves);
    const Affine up{1, 0, 0, -1, 0, 720};
    painter.Fill(up, {20, 20, 1240, 680}, Color::Hex(0xd8c39a));
    for (int i = 0; i < 12; ++i)
    {
        const Affine place = up * Affine::Move({100 + 90.f * static_cast<float>(i), 500}) *
                             Affine::Turn(static_cast<float>(i) * 33);
        const float size = 10 + 17 * static_cast<float>(i);
        painter.Draw(picture, place, {-size / 2, -size / 3, size, size * 2 / 3}, {1, 1, 1, i % 2 ? 1 : 0.6f});
    }
    painter.DrawFramed(picture, up, {100, 60, 400, 250}, 20, 1.5f, Color::Hex(0xffd0d0));
    painter.PushClip(up, {600, 100, 150, 100});
    painter.Draw(picture, up, {550, 50, 300, 200});
    painter.PopClip();
    painter.Path(up, {{800, 50}, {900, 300}, {1200, 100}}, 9, Color::Hex(0xb03a2e, 0.7f));
}

TEST(Pictures, HueShiftChangesColoursOnly)
{
    const struct
    {
        const char* what;
        HueShift hueShift;
        std::uint32_t before, after;
    } cases[] = {
        {"hue", {.hue = 1.f / 3}, red, green},
        {"hue, backwards", {.hue = -1.f / 3}, red, blue},
        {"saturation", {.saturation = 0}, red, white},
        {"value", {.value = 0.5f}, white, 0xff808080},
        {"grey", {.grey = 1}, red, 0xff4c4c4c},
        {"invert", {.invert = true}, red, 0xff00ffff},
        {"transparent", {.hue = 1.f / 3}, 0x80800000, 0x80008000},
        {"nothing", {.invert = true}, 0, 0},
    };
    for (const auto& one : cases)
    {
        const PicturePtr picture = Pictures::Make(Pixels(1, 1, one.before));
        const PicturePtr shifted = Pictures::HueShifted(picture, one.hueShift);
        EXPECT_EQ(Pictures::Read(*shifted).At(0, 0), one.after) << one.what;
        EXPECT_EQ(Pictures::HueShifted(picture, one.hueShift), shifted) << one.what;
    }
}

TEST(Pictures, TheCacheForgetsTheLongestUnusedButNothingInUse)
{
    PictureCache<int> cache(2 * 400);
    int made = 0;
    const auto get = [&](int key)
    {
        return cache.Get(key,
                         [&]
                         {
                             ++made;
                             return Pictures::Make(Pixels(10, 10));
                         });
    };
    const PicturePtr used = get(0);
    for (const int key : {1, 2, 3, 2, 4})
        get(key);
    EXPECT_EQ(made, 5);
    EXPECT_EQ(get(0), used);
    get(2);
    EXPECT_EQ(made, 5);
    get(1);
    EXPECT_EQ(made, 6);
}

TEST(Pictures, ALargeOneThatNobodyUsesGoesBeforeItPushesTheSmallOnesOut)
{
    PictureCache<int> cache(1000);
    std::vector<int> made;
    for (const int side : {10, 15, 5, 10, 15})
        cache.Get(side,
                  [&]
                  {
                      made.push_back(side);
                      return Pictures::Make(Pixels(side, side));
                  });
    EXPECT_EQ(made, (std::vector{10, 15, 5, 15}));
}

TEST(Pictures, AReducedOneIsHalvedButStaysAsWideAsAskedFor)
{
    Pictures::AddMaker("to reduce/", [](const std::string&) { return Pixels(64, 32, 0xff102030); });
    for (const auto& [asked, width] : {std::pair(100.f, 64), {33.f, 64}, {32.f, 32}, {9.f, 16}})
    {
        const Pixels reduced = Pictures::Read(*Pictures::Reduced("to reduce/it", asked));
        EXPECT_EQ(reduced.width, width);
        EXPECT_EQ(reduced.height, width / 2);
        EXPECT_EQ(reduced.At(1, 1), 0xff102030);
    }
}

TEST(Pictures, MissingAndBrokenOnesAreLoggedOnceAndDrawnAsNothing)
{
    const auto folder = std::filesystem::path(testing::TempDir()) / "drawing_test";
    std::filesystem::remove_all(folder);
    ASSERT_TRUE(Pixels(3, 2, red).WritePng((folder / "pictures/门派/好.png").string()));
    std::ofstream(folder / "pictures/门派/坏.png") << "no picture";
    const auto folders = Resources::Folders();
    Resources::SetFolders({folder.string()});
    std::vector<std::string> errors;
    Log::Listen([&](LogLevel level, const std::string& line)
                { level == LogLevel::Error ? errors.push_back(line) : void(); });

    for (int i = 0; i < 2; ++i)
        for (const char* path : {"门派/坏", "门派/无"})
        {
            const Pixels seen = Painted(2, 2, [&](Painter& painter)
                                        { painter.Draw(Pictures::Load(path), {}, {0, 0, 2, 2}); });
            EXPECT_EQ(seen.At(1, 1), 0);
        }
    ASSERT_EQ(errors.size(), 2u);
    EXPECT_NE(errors[0].find("门派/坏"), std::string::npos);
    EXPECT_NE(errors[1].find("门派/无"), std::string::npos);
    EXPECT_FALSE(Pictures::Exists("门派/无"));

    const PicturePtr good = Pictures::Load("门派/好");
    EXPECT_EQ(good->Width(), 3);
    EXPECT_EQ(Pictures::Read(*good).At(2, 1), red);
    EXPECT_EQ(Pictures::In("门派"), (std::vector<std::string>{"门派/坏", "门派/好"}));

    Pictures::AddMaker("印/", [](const std::string& name)
                       { return Pixels(static_cast<int>(name.size()), 1, blue); });
    EXPECT_TRUE(Pictures::Exists("印/abc"));
    EXPECT_EQ(Pictures::Load("印/abc")->Width(), 3);
    Resources::SetFolders(folders);
    Log::Listen({});
}

// Skipped where no graphics driver can draw without a display.
TEST(Frames, BothPaintersShowTheSamePicture)
{
    const auto paint = [](bool withWindow)
    {
        const bool open = Stage::Open({.title = "test", .withWindow = withWindow});
        Pixels seen;
        if (open && Window::Accelerated() == withWindow)
        {
            Painter& painter = Window::Begin();
            PaintSamples(painter);
            Window::Show();
            seen = Window::Snapshot();
        }
        Stage::Close();
        return seen;
    };
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_RENDER_DRIVER", "opengl", 1);
    const Pixels accelerated = paint(true), plain = paint(false);
    unsetenv("SDL_VIDEODRIVER");
    unsetenv("SDL_RENDER_DRIVER");
    if (accelerated.Empty())
        GTEST_SKIP() << "no graphics driver";

    ASSERT_EQ(accelerated.data.size(), plain.data.size());
    int different = 0;
    for (std::size_t i = 0; i < plain.data.size(); ++i)
        for (const int channel : {0, 8, 16})
            different += std::abs(static_cast<int>(plain.data[i] >> channel & 255) -
                                  static_cast<int>(accelerated.data[i] >> channel & 255)) > 6;
    // Turned edges may fall to the other side of a pixel's middle.
    EXPECT_LT(different, 300);
}

TEST(Frames, OnlyWhatChangedIsDrawnAgain)
{
    const PicturePtr backdrop = Pictures::Make(Pixels(1280, 720, blue)),
                     dot = Pictures::Make(Pixels(4, 4, red));
    DisplayList frame(1280, 720);
    const auto paint = [&](float x, float hidden)
    {
        frame.Clear(1280, 720);
        // The backdrop covers this dot.
        frame.Draw(dot, {}, {hidden, 0, 4, 4});
        frame.Draw(backdrop, {}, {0, 0, 1280, 720});
        frame.Draw(dot, {}, {x, 100, 4, 4});
    };
    Raster raster(0);
    paint(10, 0);
    EXPECT_GT(raster.Draw(frame).size(), 10u);
    paint(10, 0);
    EXPECT_TRUE(raster.Draw(frame).empty());
    paint(10, 500);
    EXPECT_TRUE(raster.Draw(frame).empty());
    paint(11, 0);
    const std::vector<Area> changed = raster.Draw(frame);
    ASSERT_EQ(changed.size(), 1u);
    EXPECT_TRUE(changed[0].Holds({10, 100, 15, 104}));
    EXPECT_EQ(raster.Result().At(10, 102), blue);
    EXPECT_EQ(raster.Result().At(14, 102), red);
}

// What rests below everything that moves is kept from frame to frame. The frames must still look as if each
// were drawn anew, whatever comes, goes or changes.
TEST(Frames, LookAsIfEachWereDrawnAnew)
{
    Pixels veil(64, 32, 0x80402010);
    veil.At(3, 3) = white;
    const PicturePtr ground = Pictures::Make(std::move(veil)), dot = Quarters(8);
    Raster raster(blue);
    for (int number = 0; number < 90; ++number)
    {
        const auto turn = static_cast<float>(number);
        const float camera = number < 10 ? turn : 10, idle = std::floor(turn / 4), shown = number % 40 < 30;
        DisplayList frame(300, 60);
        frame.Draw(ground, {}, {camera, 0, 200, 50});
        if (number > 50)
            frame.Draw(dot, {}, {30, 10, 20, 20});
        frame.Draw(dot, {}, {40 + idle, 5, 20.5f, 20}, {1, 1, 1, shown});
        frame.Draw(ground, {}, {60, 0, 50, 40});
        frame.Draw(dot, {}, {70 + turn, 10, 16, 16});
        raster.Draw(frame);
        Raster fresh(blue);
        fresh.Draw(frame);
        ASSERT_EQ(raster.Result().data, fresh.Result().data) << "frame " << number;
    }
}

} // namespace
