#include "world/Land.h"
#include "NewRun.h"
#include "battle/BattleManager.h"
#include "config/names/CityIndex.h"
#include "config/names/EventTriggerResult.h"
#include "config/names/GameEventType.h"
#include "config/names/SceneIndex.h"
#include "state/saves/SaveData.h"
#include "state/saves/SaveManager.h"
#include "story/Deeds.h"
#include "world/MaskTilemap.h"
#include "world/screens/ActorController.h"
#include "world/screens/MiniMapManager.h"

#include <benchmark/benchmark.h>

#include <sys/resource.h>

#include <chrono>
#include <span>

// The real map at 1280 x 720, drawn by the processor. "Time" goes by the clock, "CPU" is the processor's time
// in all threads. "most MB" is the peak of the process: for that of one benchmark, run it alone
// (--benchmark_filter).

using namespace stage;

namespace
{

// From here one can walk fifty tiles to the west, past the woods and hills of 江南.
constexpr GridPos onTheRoad{227, -191};

// A party on the road, in a land that is all explored or still new.
class OnTheMap : public NewRun
{
public:
    explicit OnTheMap(bool allExplored) : NewRun("bench_land")
    {
        GameParty::Pos() = onTheRoad;
        GameParty::CityIndex() = CityIndex::Null;
        const Land& land = Land::Get();
        for (int x = 0; allExplored && x < land.width; ++x)
            for (int y = 0; y < land.height; ++y)
                MaskTilemap::SetPosExplored(land.least + GridPos{x, y});
    }

    // Up to its first picture.
    void Enter()
    {
        GameParty::GotoScene(SceneIndex::WorldMapScene);
        AwaitIt();
    }
    void Settle()
    {
        Enter();
        for (int frame = 0; frame < 90; ++frame)
            Frame();
    }
    void MeetFoes()
    {
        BattleManager::GotoBattleScene(Story::Enemies(GameEventType::野猪), Story::BattleMap(),
                                       [](EventTriggerResult) {});
        AwaitIt();
    }
};

void CountMemory(benchmark::State& state)
{
    rusage used{};
    getrusage(RUSAGE_SELF, &used);
    state.counters["most MB"] = static_cast<double>(used.ru_maxrss) / 1024;
}

// Nothing of the land is painted yet; so this one comes first.
void FirstMap(benchmark::State& state)
{
    OnTheMap map(true);
    for (auto _ : state)
        map.Enter();
    CountMemory(state);
}

void MapAgain(benchmark::State& state)
{
    OnTheMap map(true);
    map.Settle();
    for (auto _ : state)
        map.Enter();
}

// From the save's file to the first picture, in a part of the land whose pictures are no longer in memory.
void MapAfterALoad(benchmark::State& state)
{
    OnTheMap map(true);
    map.Settle();
    SaveManager::SaveGame(0);
    for (auto _ : state)
    {
        state.PauseTiming();
        for (const Land::Place& place : std::span(Land::Get().places).first(8))
        {
            ActorController::Current()->UpdatePos(place.pos - GridPos{0, 1});
            Frame();
        }
        state.ResumeTiming();
        GameParty::StartGame(SaveManager::GetSaveData(0));
        map.AwaitIt();
    }
}

void MapAfterABattle(benchmark::State& state)
{
    OnTheMap map(true);
    map.Settle();
    for (auto _ : state)
    {
        state.PauseTiming();
        map.MeetFoes();
        state.ResumeTiming();
        BattleManager::BattleCallback(EventTriggerResult::BattleVictory);
        map.AwaitIt();
    }
}

// Fifty tiles through land that hasn't been painted yet.
void Walk(benchmark::State& state)
{
    OnTheMap map(state.range(0) != 0);
    map.Settle();
    ActorController::Current()->MoveTowards(Direction::Left, 50, true, {});
    std::chrono::duration<double, std::milli> longest{};
    for (auto _ : state)
    {
        const auto start = std::chrono::steady_clock::now();
        Frame();
        longest = std::max<decltype(longest)>(longest, std::chrono::steady_clock::now() - start);
    }
    state.counters["longest ms"] = longest.count();
    state.counters["tiles"] = onTheRoad.x - GameParty::Pos().x;
    CountMemory(state);
}

// The argument counts frames: 8 until the map in view is unrolled. 1 is the first picture of a later look, so
// run it together with the other.
void MiniMapOpens(benchmark::State& state)
{
    OnTheMap map(true);
    map.Settle();
    for (auto _ : state)
    {
        MiniMapManager::ShowMiniMap();
        for (int frame = 0; frame < state.range(0); ++frame)
            Frame();
        MiniMapManager::GetInstance().Hide();
    }
    CountMemory(state);
}

void Checkpoint(benchmark::State& state)
{
    OnTheMap map(true);
    map.Settle();
    for (auto _ : state)
        GameParty::TemporarySave();
}

// To every town, with a look at the mini map and a battle before each; then a load.
void GrandTour(benchmark::State& state)
{
    OnTheMap map(true);
    map.Settle();
    for (auto _ : state)
        for (const Land::Place& place : Land::Get().places)
        {
            ActorController::Current()->UpdatePos(place.pos - GridPos{0, 1});
            Frame();
            MiniMapManager::ShowMiniMap();
            for (int frame = 0; frame < 8; ++frame)
                Frame();
            MiniMapManager::GetInstance().Hide();
            map.MeetFoes();
            BattleManager::BattleCallback(EventTriggerResult::BattleVictory);
            map.AwaitIt();
        }
    SaveManager::SaveGame(0);
    GameParty::StartGame(SaveManager::GetSaveData(0));
    map.AwaitIt();
    CountMemory(state);
}

void InMilliseconds(benchmark::internal::Benchmark* benchmark)
{
    benchmark->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime();
}

} // namespace

BENCHMARK(FirstMap)->Apply(InMilliseconds)->Iterations(1);
BENCHMARK(MapAgain)->Apply(InMilliseconds)->Iterations(5);
BENCHMARK(MapAfterALoad)->Apply(InMilliseconds)->Iterations(3);
BENCHMARK(Walk)->Apply(InMilliseconds)->ArgName("explored")->Arg(0)->Arg(1)->Iterations(600);
BENCHMARK(MiniMapOpens)->Apply(InMilliseconds)->ArgName("frames")->Arg(8)->Arg(1)->Iterations(1);
BENCHMARK(Checkpoint)->Apply(InMilliseconds)->Iterations(20);
BENCHMARK(GrandTour)->Apply(InMilliseconds)->Iterations(1);
BENCHMARK(MapAfterABattle)->Apply(InMilliseconds)->Iterations(3);
