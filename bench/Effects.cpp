#include "Camera.h"
#include "DisplayList.h"
#include "Raster.h"
#include "Scenes.h"
#include "Show.h"
#include "Spectacle.h"
#include "Stage.h"

#include <benchmark/benchmark.h>

#include <ctime>

using namespace stage;

// Every effect from beginning to end, as large as a battle shows it at 1280 × 720, drawn by the processor.
// Cutting the shapes is included. No frame should take 12 ms, with the battle's own drawing added.
static void DearestFrameOfAnyEffect(benchmark::State& state)
{
    Stage::Open({.title = "bench", .withWindow = false});
    Scenes::Root().AddChild("eye").Add<Camera>().halfHeight = 3;
    DisplayList frame(0, 0);
    Raster raster(0);
    const auto milliseconds = [&]
    {
        const std::clock_t begun = std::clock();
        Stage::Frame(0.0166f);
        frame.Clear(1280, 720);
        Camera::Main()->Paint(frame);
        raster.Draw(frame);
        return 1000. * static_cast<double>(std::clock() - begun) / CLOCKS_PER_SEC;
    };
    milliseconds();

    std::pair<double, std::string> dearest;
    double all = 0, frames = 0;
    for (auto _ : state)
        for (const auto& [name, show] : Show::All())
        {
            Object& object = Scenes::Root().AddChild(name);
            object.Add<Spectacle>(show, 1.f);
            for (float time = 0; time < show.seconds; time += 0.0166f, ++frames)
            {
                const double taken = milliseconds();
                all += taken;
                dearest = std::max(dearest, {taken, name});
            }
            object.Destroy();
        }
    state.counters["mean_ms"] = all / frames;
    state.counters["dearest_ms"] = dearest.first;
    state.SetLabel(dearest.second);
    Stage::Close();
}
BENCHMARK(DearestFrameOfAnyEffect)->Unit(benchmark::kMillisecond)->Iterations(1);
