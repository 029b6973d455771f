#include "Input.h"
#include "NewRun.h"
#include "config/names/CityIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/SceneIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/EnemyConfig.h"
#include "content/EnemyData.h"
#include "story/Deeds.h"

#include <benchmark/benchmark.h>

#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <ctime>

// Every screen that a key opens on the map, for a party that has everybody and everything and knows every
// town. After the key, the frame that costs the processor most is measured: "Time" goes by the clock,
// "CPU ms" is the processor's time in all threads. Neither should reach 100 ms. Each screen is opened in a
// process of its own, so that none finds what another one has loaded.

using namespace stage;

namespace
{

struct Cost
{
    double wall = 0, cpu = 0; // in seconds
};

Cost CostOfAFrame()
{
    const auto start = std::chrono::steady_clock::now();
    const std::clock_t cpu = std::clock();
    Frame();
    return {std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count(),
            static_cast<double>(std::clock() - cpu) / CLOCKS_PER_SEC};
}

Cost Open(char key)
{
    NewRun game("bench_first_opening");
    for (const CharacterIndex who : Members<CharacterIndex>())
        if (ActorConfig::GetActorData(who))
            GameParty::RecruitCharacter(who, false);
    for (const ItemIndex index : Members<ItemIndex>())
        if (index != ItemIndex::Item_null)
            GameParty::GainItem(index, 1);
    for (const CityIndex city : Members<CityIndex>())
        GameParty::ExploredCity().push_back(city);
    for (const auto& [index, kind] : EnemyConfig::GetEnemyDataDic())
        GameParty::EnemyAtlasDic()[index] = 1;
    GameParty::CityIndex() = CityIndex::Null;
    Story::Set(VariableIndex::助战位提示, 1);
    GameParty::GotoScene(SceneIndex::WorldMapScene);
    game.AwaitIt();
    for (int frame = 0; frame < 120; ++frame)
        Frame();
    Cost longest;
    Input::FeedKey(key, true);
    for (int frame = 0; frame < 60; ++frame)
        longest = std::max(longest, CostOfAFrame(), [](Cost a, Cost b) { return a.cpu < b.cpu; });
    return longest;
}

void FirstOpening(benchmark::State& state, char key)
{
    for (auto _ : state)
    {
        int ends[2];
        if (pipe(ends) != 0)
            return state.SkipWithError("no pipe");
        const pid_t child = fork();
        if (child == 0)
        {
            const Cost cost = Open(key);
            _exit(write(ends[1], &cost, sizeof cost) == sizeof cost ? 0 : 1);
        }
        close(ends[1]);
        Cost cost;
        if (read(ends[0], &cost, sizeof cost) != sizeof cost)
            state.SkipWithError("the game broke off");
        close(ends[0]);
        waitpid(child, nullptr, 0);
        state.SetIterationTime(cost.wall);
        state.counters["CPU ms"] = cost.cpu * 1000;
    }
}

} // namespace

#define FIRST_OPENING(name, key)                                                                             \
    BENCHMARK_CAPTURE(FirstOpening, name, key)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1)
FIRST_OPENING(People, 'i');
FIRST_OPENING(Bag, 'b');
FIRST_OPENING(Stars, 'v');
FIRST_OPENING(SoulStones, 'n');
FIRST_OPENING(Tasks, 't');
FIRST_OPENING(LineUp, 'q');
FIRST_OPENING(Bestiary, 'e');
FIRST_OPENING(MiniMap, 'm');
FIRST_OPENING(System, 'c');
FIRST_OPENING(Travel, 'y');
