#include "Driver.h"
#include "Files.h"
#include "Game.h"
#include "Random.h"
#include "Raster.h"
#include "Scenes.h"
#include "Stage.h"
#include "battle/BattleManager.h"
#include "dungeon/screens/DragMoveObject.h"
#include "state/GameParty.h"
#include "world/events/SecretPlaceEntry.h"

#include <benchmark/benchmark.h>

#include <filesystem>

// A large dungeon, half explored, at 1280 x 720 and drawn by the processor. "Time" is the wall's, "CPU" that
// of all threads.

using namespace stage;

namespace
{

void Frame()
{
    static DisplayList frame(0, 0);
    static Raster raster(0);
    Stage::Frame(1 / 60.f);
    frame.Clear(1280, 720);
    Stage::Paint(frame);
    raster.Draw(frame);
}

class InADungeon
{
public:
    InADungeon()
    {
        Files::SetDataFolder((std::filesystem::temp_directory_path() / "bench_dungeon").string());
        Random::Seed(1);
        Game::Start();
        driver.Wait(1);
        GameParty::StartNewGame(0);
        driver.Wait(1);
        Story::Set(VariableIndex::副本提示, 1);
        SecretPlaceEntry::LoadSecretPlaceScene(SecretPlaceIndex::江南_杀手据点);
        AwaitIt();
        for (auto& [pos, lot] : GameParty::GetSecretPlaceInfo()->lotDatas)
            lot.exploreState = pos.x < 0 ? 2 : pos.x < 2 ? 1 : 0;
        driver.Wait(2);
        Frame();
    }
    ~InADungeon() { std::filesystem::remove_all(Files::DataFolder()); }

    // The first picture of the scene that is on its way.
    void AwaitIt()
    {
        driver.Frames(1);
        driver.WaitFor(Scenes::Settled);
        Frame();
    }

    Driver driver;
};

void DungeonAfterABattle(benchmark::State& state)
{
    InADungeon dungeon;
    for (auto _ : state)
    {
        state.PauseTiming();
        BattleManager::GotoBattleScene(GameEventType::野猪, {}, [](EventTriggerResult) {});
        dungeon.AwaitIt();
        state.ResumeTiming();
        BattleManager::BattleCallback(EventTriggerResult::BattleVictory);
        dungeon.AwaitIt();
    }
}

void DragTheView(benchmark::State& state)
{
    InADungeon dungeon;
    DragMoveObject& view = *Scenes::Root().FindBelow<DragMoveObject>();
    float turn = 0;
    for (auto _ : state)
    {
        view.moveFollowObject({std::sin(turn += 0.05f), 0});
        Frame();
    }
}

// One second of it: 100 ms are a tenth of a core.
void RestASecond(benchmark::State& state)
{
    InADungeon dungeon;
    for (auto _ : state)
        for (int frame = 0; frame < 60; ++frame)
            Frame();
}

} // namespace

BENCHMARK(DungeonAfterABattle)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->Iterations(10);
BENCHMARK(DragTheView)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->Iterations(240);
BENCHMARK(RestASecond)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->Iterations(5);
