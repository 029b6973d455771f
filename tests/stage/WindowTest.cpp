#include "Window.h"
#include "Stage.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <cstdlib>

using namespace stage;

// On a screen of 1024 by 768 that nobody sees.
static bool Open(int width, int height)
{
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    const bool open = Window::Open({.title = "test", .width = width, .height = height});
    unsetenv("SDL_VIDEODRIVER");
    return open;
}

static SDL_Window* Opened()
{
    SDL_Window* window = nullptr;
    for (Uint32 id = 1; !window; ++id)
        window = SDL_GetWindowFromID(id);
    return window;
}

TEST(Window, IsShrunkInProportionUntilItFitsTheScreen)
{
    ASSERT_TRUE(Open(3840, 2160));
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

TEST(Window, StaysAsThePlayerMadeItUntilAnotherSizeIsAskedFor)
{
    ASSERT_TRUE(Open(800, 450));
    Window::Resize(800, 450, false);
    SDL_SetWindowSize(Opened(), 900, 600);
    Window::ReadEvents();
    for (const auto& [wished, got] : std::initializer_list<std::pair<Vec2, Vec2>>{
             {{800, 450}, {900, 600}}, {{640, 360}, {640, 360}}, {{800, 450}, {800, 450}}})
    {
        Window::Resize(static_cast<int>(wished.x), static_cast<int>(wished.y), false);
        EXPECT_EQ(Window::Size(), got) << wished.x;
    }
    Window::Close();
}

TEST(Window, StaysAsATilingWindowManagerOpensIt)
{
    ASSERT_TRUE(Open(800, 450));
    SDL_SetWindowSize(Opened(), 700, 600);
    Window::ReadEvents();
    for (int visit = 0; visit < 2; ++visit)
    {
        Window::Resize(800, 450, false);
        EXPECT_EQ(Window::Size(), (Vec2{700, 600})) << visit;
    }
    Window::Close();
}
