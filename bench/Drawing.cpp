#include "Camera.h"
#include "DisplayList.h"
#include "Raster.h"
#include "Scenes.h"
#include "Sprite.h"
#include "Stage.h"
#include "Window.h"

#include <benchmark/benchmark.h>

#include <sys/resource.h>

#include <cmath>
#include <cstdlib>

using namespace stage;

namespace
{

// A soft blot that fades at the edges, like a cut leather part.
PicturePtr Blot(int width, int height, Color color)
{
    Pixels pixels(width, height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
        {
            const float dx = 2 * (static_cast<float>(x) + 0.5f) / static_cast<float>(width) - 1;
            const float dy = 2 * (static_cast<float>(y) + 0.5f) / static_cast<float>(height) - 1;
            color.a = std::clamp((1 - std::hypot(dx, dy)) * 8, 0.f, 1.f);
            pixels.At(x, y) = ToPixel(color);
        }
    return Pictures::Make(std::move(pixels));
}

PicturePtr Backdrop()
{
    Pixels pixels(1920, 1080);
    for (int y = 0; y < pixels.height; ++y)
        for (int x = 0; x < pixels.width; ++x)
            pixels.At(x, y) = 0xff000000u | static_cast<std::uint32_t>((x * 7 ^ y * 13) & 0x3f3f3f) * 3;
    return Pictures::Make(std::move(pixels));
}

Vec3 Somewhere()
{
    const auto share = []
    {
        return static_cast<float>(std::rand() % 1000) / 1000;
    };
    return {share() * 12.8f - 6.4f, share() * 7.2f - 3.6f, share()};
}

// Twelve parts that hang on each other like limbs.
void AddPuppet(Object& parent, const PicturePtr& part)
{
    Object* at = &parent.AddChild("puppet");
    at->position = Somewhere();
    for (int i = 0; i < 12; ++i)
    {
        at = i % 4 == 0 ? &parent.Children().back()->AddChild("limb") : &at->AddChild("limb");
        at->position = {0.1f, 0.2f};
        at->Add<Sprite>(part);
    }
}

// 2,000 sprites of 48 pixels and 60 puppets on a full background.
void BuildCrowd()
{
    std::srand(1);
    Object& root = Scenes::Root();
    root.AddChild("camera").Add<Camera>().halfHeight = 3.6f;
    Object& backdrop = root.AddChild("backdrop");
    backdrop.position.z = 10;
    backdrop.Add<Sprite>(Backdrop()).pixelsPerUnit = 150;
    const PicturePtr leaf = Blot(48, 48, Color::Hex(0x4f7f52)), limb = Blot(40, 90, Color::Hex(0xb03a2e));
    for (int i = 0; i < 2000; ++i)
    {
        Object& sprite = root.AddChild("sprite");
        sprite.position = Somewhere();
        sprite.Add<Sprite>(leaf);
    }
    for (int i = 0; i < 60; ++i)
        AddPuppet(root, limb);
}

void MoveCrowd()
{
    for (const auto& child : Scenes::Root().Children())
        if (child->name == "sprite")
            child->position.x += 0.013f;
        else if (child->name == "puppet")
            child->ForEach([](Object& limb) { limb.euler.z += 3; });
}

void Frames(benchmark::State& state, bool moving, bool withWindow)
{
    // A frame is over when it is drawn, not when the monitor is ready for it.
    setenv("SDL_RENDER_VSYNC", "0", 1);
    if (!Stage::Open({.title = "bench",
                      .width = static_cast<int>(state.range(0)),
                      .height = static_cast<int>(state.range(1)),
                      .withWindow = withWindow}))
    {
        state.SkipWithError("there is no display");
        return;
    }
    BuildCrowd();
    DisplayList frame(0, 0);
    Raster raster(0);
    for (auto _ : state)
    {
        if (moving)
            MoveCrowd();
        Stage::Frame(0.0166f);
        if (withWindow)
        {
            Camera::Main()->Paint(Window::Begin());
            Window::Show();
            continue;
        }
        frame.Clear(static_cast<int>(state.range(0)), static_cast<int>(state.range(1)));
        Camera::Main()->Paint(frame);
        raster.Draw(frame);
    }
    state.SetLabel(Window::Accelerated() ? "graphics driver" : "processor");
    Stage::Close();
}

// From the opened window to the title's picture in it, and the memory that took.
void FirstPicture(benchmark::State& state)
{
    for (auto _ : state)
    {
        if (!Stage::Open({.title = "bench"}) && !Stage::Open({.title = "bench", .withWindow = false}))
            return;
        Scenes::Root().AddChild("camera").Add<Camera>();
        Scenes::Root().AddChild("backdrop").Add<Sprite>("UIResource/场景/标题");
        Stage::Frame(0.0166f);
        benchmark::DoNotOptimize(Stage::Paint());
    }
    rusage used{};
    getrusage(RUSAGE_SELF, &used);
    state.counters["MB"] = static_cast<double>(used.ru_maxrss) / 1024;
    Stage::Close();
}

void CrowdMoves(benchmark::State& state)
{
    Frames(state, true, false);
}

void CrowdMovesInWindow(benchmark::State& state)
{
    Frames(state, true, true);
}

void CrowdRestsInWindow(benchmark::State& state)
{
    Frames(state, false, true);
}

void Settings(benchmark::internal::Benchmark* benchmark)
{
    benchmark->ArgNames({"width", "height"})->Unit(benchmark::kMillisecond)->UseRealTime();
}

} // namespace

BENCHMARK(FirstPicture)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(1);
BENCHMARK(CrowdMoves)->Apply(Settings)->Args({1280, 720});
BENCHMARK(CrowdMovesInWindow)->Apply(Settings)->Args({1280, 720})->Args({1920, 1080});
BENCHMARK(CrowdRestsInWindow)->Apply(Settings)->Args({1280, 720});
