#include "NewRun.h"
#include "battle/BattleManager.h"
#include "config/names/EventTriggerResult.h"
#include "config/names/GameEventType.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/VariableIndex.h"
#include "dungeon/SecretPlaceData.h"
#include "dungeon/SecretPlaceLot.h"
#include "story/Deeds.h"
#include "world/events/SecretPlaceEntry.h"

#include <benchmark/benchmark.h>

// A large dungeon, half explored, at 1280 x 720 and drawn by the processor. "Time" goes by the clock, "CPU"
// is the processor's time in all threads.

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

void WalkToAndFro(benchmark::State& state)
{
    InADungeon dungeon;
    SecretPlaceData& visit = *GameParty::SecretPlaceData();
    GridPos next = SecretPlaceLot{SecretPlace(visit.index), visit.currentLotPos}.GetAdjcentLots().front().pos;
    int frames = 0;
    for (auto _ : state)
    {
        if (frames++ % 16 == 0)
            std::swap(visit.currentLotPos, next);
        Frame();
    }
}

} // namespace

BENCHMARK(DungeonAfterABattle)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->Iterations(10);
BENCHMARK(WalkToAndFro)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->Iterations(240);
