#include "../tests/battle/ScreenArena.h"
#include "Files.h"
#include "config/registries/ActorConfig.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace
{

// Settings that are changed here are nobody's.
[[maybe_unused]] const bool ownFolder =
    (stage::Files::SetDataFolder(std::filesystem::temp_directory_path() / "dengying-bench-screen"), true);

void JoinParty(Arena& arena, std::size_t size)
{
    for (const CharacterIndex who : Members<CharacterIndex>())
        if (ActorConfig::GetActorData(who) && GameParty::GameBattlers().size() < size)
            arena.Join(who, 60);
}

} // namespace

// From asking for a battle to its first picture, with nothing of it loaded yet; it should take less than
// 300 ms. Only the first run of a process measures that.
static void FirstPictureOfTheField(benchmark::State& state)
{
    Arena arena;
    ScreenArena screen(arena);
    JoinParty(arena, 4);
    for (auto _ : state)
    {
        screen.Open(GameEventType::强盗精英);
        benchmark::DoNotOptimize(stage::Stage::Paint());
    }
}
BENCHMARK(FirstPictureOfTheField)->Unit(benchmark::kMillisecond)->Iterations(1)->MeasureProcessCPUTime();

// Nine against the largest trial, played by the computer and drawn whole by the processor at 1280 × 720. A
// frame should take less than 12 ms.
static void FrameOfTheFullestBattle(benchmark::State& state)
{
    Arena arena;
    ScreenArena screen(arena);
    JoinParty(arena, 9);
    const BattleCrtl& battle = screen.Open({GameEventType::试炼9, 0}, "最终决战");
    arena.driver.Press('g');
    arena.driver.Press('a');
    state.counters["units"] = static_cast<double>(battle.aliveBattlerList().size());
    benchmark::DoNotOptimize(stage::Stage::Paint());
    for (auto _ : state)
    {
        stage::Stage::Frame(0.0166f);
        benchmark::DoNotOptimize(stage::Stage::Paint());
    }
}
BENCHMARK(FrameOfTheFullestBattle)->Unit(benchmark::kMillisecond)->Iterations(240)->MeasureProcessCPUTime();
