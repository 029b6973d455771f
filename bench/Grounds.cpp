#include "Camera.h"
#include "DisplayList.h"
#include "Driver.h"
#include "Raster.h"
#include "Scenes.h"
#include "battle/BattleGrid.h"
#include "battle/screens/BattleGround.h"

#include <benchmark/benchmark.h>

using namespace stage;

namespace
{

Object& Show(const std::string& name)
{
    const BattleGrid grid = BattleGrid::Load(name).value();
    Object& field = Scenes::Root().AddChild("field");
    field.Add<BattleGround>(grid);
    Object& camera = field.AddChild("camera");
    camera.position = grid.startPoint.value_or(Vec2{});
    camera.Add<Camera>().halfHeight = grid.startSize;
    return field;
}

// Sets up one battle map after the other, from reading its file to loading its pictures.
void AMapIsSetUp(benchmark::State& state)
{
    Driver driver;
    const std::vector<std::string> names = BattleGrid::AllNames();
    std::size_t next = 0;
    for (auto _ : state)
    {
        Show(names[next++ % names.size()]).Destroy();
        driver.Frames(1);
    }
}

// All of 1280 × 720 anew, as when the camera moves.
void AMapIsDrawn(benchmark::State& state, const char* name)
{
    Driver driver;
    Show(name);
    driver.Frames(1);
    DisplayList frame(0, 0);
    Raster raster(0);
    float step = 0.013f;
    for (auto _ : state)
    {
        Camera::Main()->Owner().position.x += step = -step;
        frame.Clear(1280, 720);
        Camera::Main()->Paint(frame);
        raster.Draw(frame);
    }
}

} // namespace

BENCHMARK(AMapIsSetUp)->Iterations(53)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(AMapIsDrawn, river, "通用/2-双桥")->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(AMapIsDrawn, largest, "最终决战")->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);
