#include "Window.h"
#include "Stage.h"

#include <gtest/gtest.h>

#include <cstdlib>

using namespace stage;

TEST(Window, IsShrunkInProportionUntilItFitsTheScreen)
{
    // A screen of 1024 by 768 that nobody sees.
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    const bool open = Window::Open({.title = "test", .width = 3840, .height = 2160});
    unsetenv("SDL_VIDEODRIVER");
    ASSERT_TRUE(open);
    EXPECT_EQ(Window::Size(), (Vec2{1024, 576}));

    const std::pair<Vec2, Vec2> wishedAndGot[] = {
        {{800, 450}, {800, 450}}, {{1280, 720}, {1024, 576}}, {{1000, 1000}, {768, 768}}};
    for (const auto& [wished, got] : wishedAndGot)
    {
        Window::Resize(static_cast<int>(wished.x), static_cast<int>(wished.y), false);
        EXPECT_EQ(Window::Size(), got) << wished.x;
    }
    Window::Close();
}
