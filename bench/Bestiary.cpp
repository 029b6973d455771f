#include "NewRun.h"
#include "ScrollView.h"
#include "config/registries/EnemyConfig.h"
#include "ui/bestiary/EnemyAtlasCanvas.h"

#include <benchmark/benchmark.h>

using namespace stage;

namespace
{

// A party that has met every kind of enemy, on a bare stage of 1280 × 720.
class AllMet
{
public:
    AllMet()
    {
        Game::Start();
        driver.Wait(2);
        Frame();
        Scenes::Root().DestroyChildren();
        for (const auto& [index, kind] : EnemyConfig::GetEnemyDataDic())
            GameParty::EnemyAtlasDic()[index] = 1;
    }

    Driver driver;
};

// From the key to the first picture, with the screen still to be made.
void OpenTheBestiary(benchmark::State& state)
{
    AllMet party;
    for (auto _ : state)
    {
        EnemyAtlasCanvas::ShowEnemyAtlas();
        Frame();
    }
}
BENCHMARK(OpenTheBestiary)->Unit(benchmark::kMillisecond)->Iterations(1)->MeasureProcessCPUTime();

// One of the frames after the opening, in which the puppets in view are cut and the details come.
void FillTheBestiary(benchmark::State& state)
{
    AllMet party;
    EnemyAtlasCanvas::ShowEnemyAtlas();
    Frame();
    for (auto _ : state)
        Frame();
}
BENCHMARK(FillTheBestiary)->Unit(benchmark::kMillisecond)->Iterations(30)->MeasureProcessCPUTime();

// A frame, painted in software, while the list scrolls from the first kind to the last. Each puppet is cut
// once.
void ScrollThroughTheBestiary(benchmark::State& state)
{
    AllMet party;
    EnemyAtlasCanvas::ShowEnemyAtlas();
    Frame();
    ScrollView& list = party.driver.Find("群敌")->Get<ScrollView>();
    float frames = 0;
    for (auto _ : state)
    {
        list.SetPosition({0, 1 - ++frames / static_cast<float>(state.max_iterations)});
        Frame();
    }
}
BENCHMARK(ScrollThroughTheBestiary)->Unit(benchmark::kMillisecond)->Iterations(600)->MeasureProcessCPUTime();

} // namespace
