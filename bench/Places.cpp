#include "NewRun.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "foundation/telling/Story.h"
#include "story/Deeds.h"
#include "world/events/CityEntry.h"

#include <benchmark/benchmark.h>

#include <chrono>

// What it takes to come to a place, up to its first picture, and the longest frame when somebody speaks
// there. In a new run, no story begins at any of these places.

using namespace stage;

namespace
{

constexpr CityIndex places[] = {CityIndex::庐州城, CityIndex::齐州城, CityIndex::岳阳城, CityIndex::永宁城,
                                CityIndex::幽州城, CityIndex::南侯村, CityIndex::临海村, CityIndex::长乐村,
                                CityIndex::茅草屋, CityIndex::碧原村};

template <class Work>
double SecondsOf(Work work)
{
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

void Arriving(benchmark::State& state)
{
    NewRun game("bench_places");
    for (std::size_t i = 0; auto _ : state)
        state.SetIterationTime(SecondsOf(
            [&]
            {
                CityEntry::LoadCityScene(places[i++ % std::size(places)]);
                game.AwaitIt();
            }));
}

void Talking(benchmark::State& state)
{
    NewRun game("bench_places");
    for (std::size_t i = 0; auto _ : state)
    {
        CityEntry::LoadCityScene(places[i++ % std::size(places)]);
        game.AwaitIt();
        for (int frame = 0; frame < 30; ++frame)
            Frame();
        Story::Say(CharacterIndex::zud, "天色不早了，先找个地方歇脚。");
        double longest = 0;
        for (int frame = 0; frame < 30; ++frame)
            longest = std::max(longest, SecondsOf(Frame));
        state.SetIterationTime(longest);
    }
}

} // namespace

BENCHMARK(Arriving)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(50);
BENCHMARK(Talking)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(50);
