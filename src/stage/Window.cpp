/*
 * Acts as a window without a screen: drawing is recorded as a frame in memory, and pixels arise
 * only when Snapshot asks for them. Begin starts a frame of the size View gives, and Snapshot
 * draws the latest one over the ground colour.
 */
#include "Window.h"

#include "DisplayList.h"
#include "Raster.h"

#include <algorithm>
#include <optional>

namespace stage
{

namespace
{

constexpr std::uint32_t ground = 0xff140d09;

struct State
{
    int width = 1280, height = 720;
    std::optional<DisplayList> frame;
    Raster raster{ground};
};

State& TheState()
{
    static State state;
    return state;
}

} // namespace

bool Window::Open(const std::string&, int width, int height, bool)
{
    TheState() = {width, height, {}, Raster(ground)};
    return true;
}

void Window::Close()
{
    TheState() = {};
}

bool Window::Accelerated()
{
    return false;
}

Vec2 Window::Size()
{
    return {static_cast<float>(TheState().width), static_cast<float>(TheState().height)};
}

Rect Window::View()
{
    const Vec2 size = Size();
    // The largest 16 to 9 area, centred: a size of 1280 by 800 gives 1280 by 720 at (0, 40).
    const float width = std::round(std::min(size.x, size.y * 16 / 9));
    const float height = std::round(std::min(size.y, size.x * 9 / 16));
    return {std::floor((size.x - width) / 2), std::floor((size.y - height) / 2), width, height};
}

void Window::Resize(int width, int height, bool)
{
    TheState().width = width;
    TheState().height = height;
}

bool Window::ReadEvents()
{
    return true;
}

Painter& Window::Begin()
{
    const Rect view = View();
    // Replaces the previous frame, so a painter from an earlier call must not be used any more. A
    // Resize takes effect here.
    return TheState().frame.emplace(static_cast<int>(view.width), static_cast<int>(view.height));
}

void Window::Show() {}

Pixels Window::Snapshot()
{
    State& state = TheState();
    if (state.frame)
        state.raster.Draw(*state.frame);
    return state.raster.Result();
}

} // namespace stage
