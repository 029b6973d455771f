#include "Camera.h"
#include "Figure.h"
#include "Painter.h"
#include "Scenes.h"
#include "Stage.h"

#include <benchmark/benchmark.h>

using namespace stage;

namespace
{

// As many people and beasts as the argument says, no two alike as long as there are enough, a hundred pixels
// high at 1280 × 720.
void Company(benchmark::State& state, const char* track)
{
    Stage::Open({.title = "bench", .width = 1280, .height = 720, .withWindow = false});
    Object& root = Scenes::Root();
    root.AddChild("camera").Add<Camera>().halfHeight = 3.6f;
    const std::vector<std::string> names = Costume::Names();
    for (int i = 0; i < state.range(0); ++i)
    {
        Object& actor = root.AddChild("actor");
        actor.position = {static_cast<float>(i % 12) - 5.5f, static_cast<float>(i / 12) * 1.2f - 3};
        actor.Add<Figure>(names[static_cast<std::size_t>(i) % names.size()]).Play(track, true);
    }
    for (auto _ : state)
    {
        Stage::Frame(0.0166f);
        benchmark::DoNotOptimize(Stage::Paint());
    }
    Stage::Close();
}

void Walking(benchmark::State& state)
{
    Company(state, "walk");
}

void Standing(benchmark::State& state)
{
    Company(state, "idle");
}

// What it costs to draw somebody for the first time. The argument is the height of a man in pixels.
void FirstSight(benchmark::State& state)
{
    const std::vector<std::string> names = Costume::Names();
    std::size_t met = 0;
    for (auto _ : state)
    {
        const auto look = Look::Alone(names[++met % names.size()], {});
        const auto height = static_cast<float>(state.range(0));
        benchmark::DoNotOptimize(
            Pictures::Painted(16, 16, [&](Painter& painter)
                              { look->Paint(painter, Affine::Scale(height, -height), look->Stand(), {}); }));
    }
}

} // namespace

BENCHMARK(Walking)->Arg(0)->Arg(60)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();
BENCHMARK(Standing)->Arg(60)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();
BENCHMARK(FirstSight)->Arg(100)->Arg(300)->Unit(benchmark::kMillisecond);
