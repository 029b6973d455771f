#include "NewRun.h"
#include "battle/BattleManager.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/SceneIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/VariableIndex.h"
#include "story/Deeds.h"
#include "world/events/CityEntry.h"
#include "world/events/SecretPlaceEntry.h"

#include <benchmark/benchmark.h>

// A second of a game in which nobody does anything, at 1280 x 720 and drawn by the processor. "CPU" is the
// processor's time in all threads: it should stay below 120 ms, 12 % of a core.

using namespace stage;

namespace
{

void Title()
{
    GameParty::GotoScene(SceneIndex::TitleScene);
}

void Map()
{
    GameParty::GotoScene(SceneIndex::WorldMapScene);
}

void Talk()
{
    Story::Say(CharacterIndex::zud, "先在路边歇歇脚。");
}

void Town()
{
    CityEntry::LoadCityScene(CityIndex::永安城);
}

void Dungeon()
{
    Story::Set(VariableIndex::副本提示, 1);
    SecretPlaceEntry::LoadSecretPlaceScene(SecretPlaceIndex::江南_杀手据点);
}

void Battle()
{
    BattleManager::GotoBattleScene(GameEventType::强盗精英, {}, [](EventTriggerResult) {});
}

// The story's picture with the most movement in it.
void RainyNight()
{
    Story::ShowPicture("仙人居-雨夜");
}

void ASecond(benchmark::State& state, auto... enter)
{
    NewRun game("bench_at_rest");
    ((enter(), game.AwaitIt()), ...);
    for (int frame = 0; frame < 180; ++frame)
        Frame();
    for (auto _ : state)
        for (int frame = 0; frame < 60; ++frame)
            Frame();
}

} // namespace

#define AT_REST(name, ...)                                                                                   \
    BENCHMARK_CAPTURE(ASecond, name, __VA_ARGS__)                                                            \
        ->Unit(benchmark::kMillisecond)                                                                      \
        ->MeasureProcessCPUTime()                                                                            \
        ->Iterations(10)
AT_REST(Title, Title);
AT_REST(Map, Map);
AT_REST(TalkOnTheRoad, Map, Talk);
AT_REST(Town, Town);
AT_REST(Dungeon, Dungeon);
AT_REST(Battle, Battle);
AT_REST(BattleInDungeon, Dungeon, Battle);
AT_REST(RainyNight, Town, RainyNight);
