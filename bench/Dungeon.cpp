#include "NewRun.h"
#include "battle/BattleManager.h"
#include "config/names/EventTriggerResult.h"
#include "config/names/GameEventType.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/VariableIndex.h"
#include "dungeon/SecretPlaceData.h"
#include "dungeon/screens/DragMoveObject.h"
#include "story/Deeds.h"
#include "world/events/SecretPlaceEntry.h"

#include <benchmark/benchmark.h>

// A large dungeon, half explored, at 1280 x 720 and drawn by the processor. "Time" is the wall's, "CPU" that
// of all threads.

using namespace stage;

namespace
{

class InADungeon : public NewRun
{
public:
    InADungeon() : NewRun("bench_dungeon")
    {
        Story::Set(VariableIndex::副本提示, 1);
        SecretPlaceEntry::LoadSecretPlaceScene(SecretPlaceIndex::江南_杀手据点);
        AwaitIt();
        for (auto& [pos, lot] : GameParty::GetSecretPlaceInfo()->lotDatas)
            lot.exploreState = pos.x < 0 ? 2 : pos.x < 2 ? 1 : 0;
        driver.Wait(2);
        Frame();
    }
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

} // namespace

BENCHMARK(DungeonAfterABattle)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->Iterations(10);
BENCHMARK(DragTheView)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->Iterations(240);
