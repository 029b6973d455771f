#include "Canvas.h"
#include "DisplayList.h"
#include "Files.h"
#include "Raster.h"
#include "Stage.h"
#include "battle/ScreenArena.h"
#include "config/names/GameEventType.h"
#include "config/registries/ActorConfig.h"
#include "state/GameParty.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace
{

// Keeps the settings that are changed here out of the player's own data folder.
[[maybe_unused]] const bool ownFolder =
    (stage::Files::SetDataFolder(std::filesystem::temp_directory_path() / "dengying-bench-screen"), true);

void JoinParty(Arena& arena, std::size_t size)
{
    for (const CharacterIndex who : Members<CharacterIndex>())
        if (ActorConfig::GetActorData(who) && GameParty::GameBattlers().size() < size)
            arena.Join(who, 60);
}

// Paints the screen as a window without a graphics driver does.
struct Easel
{
    void Paint()
    {
        frame.Clear(1280, 720);
        if (stage::Camera* camera = stage::Camera::Main())
            camera->Paint(frame);
        for (stage::Canvas* canvas : stage::Canvas::All())
            canvas->Paint(frame);
        raster.Draw(frame);
    }

    stage::DisplayList frame{0, 0};
    stage::Raster raster{0};
};

} // namespace

// From asking for a battle to its first picture; it should take less than 300 ms. The first battle of a
// process loads all its controls, a later one only its map and its foes.
static void FirstPictureOfTheField(benchmark::State& state)
{
    Arena arena;
    // Every player has seen the title by then, which loads the typeface and the rig of people.
    Easel easel;
    Game::Start();
    arena.driver.Wait(2);
    easel.Paint();
    GameParty::StartNewGame(0);
    ScreenArena screen(arena);
    JoinParty(arena, 4);
    for (auto _ : state)
    {
        const auto number = static_cast<int>(state.range(0));
        screen.Open(
            {std::array{GameEventType::强盗精英, GameEventType::郊狼精英, GameEventType::雪狼王}.at(number),
             0},
            number);
        easel.Paint();
    }
}
BENCHMARK(FirstPictureOfTheField)
    ->DenseRange(0, 2)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(1)
    ->MeasureProcessCPUTime();

// Nine against the largest trial, played by the computer and drawn by the processor at 1280 × 720. A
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
    Easel easel;
    easel.Paint();
    for (auto _ : state)
    {
        stage::Stage::Frame(0.0166f);
        easel.Paint();
    }
}
BENCHMARK(FrameOfTheFullestBattle)->Unit(benchmark::kMillisecond)->Iterations(240)->MeasureProcessCPUTime();
