#include "Files.h"
#include "Time.h"
#include "battle/ActionSearch.h"
#include "battle/Arena.h"
#include "config/Table.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/registries/ActorConfig.h"
#include "content/EnemyGroup.h"
#include "foundation/views/ToastManager.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

#include <ctime>
#include <filesystem>

namespace
{

// Keeps the achievements that are won here out of the player's own data folder.
[[maybe_unused]] const bool ownFolder =
    (stage::Files::SetDataFolder(std::filesystem::temp_directory_path() / "dengying-bench-battle"), true);

void JoinParty(Arena& arena, std::size_t size, int level)
{
    for (const CharacterIndex who : Members<CharacterIndex>())
        if (ActorConfig::GetActorData(who) &&
            (who == CharacterIndex::zud || GameParty::GameBattlers().size() < size))
            arena.Join(who, level);
}

struct Searches
{
    double longestStep = 0; // milliseconds of the processor
    int mostSteps = 0;
};

// With full rage and no cooldowns, so that the search has as many skills to try as possible.
void Search(BattleCrtl& battle, GameBattler& battler, Searches& searches)
{
    battler.ActionRestart();
    battler.ClearSkillCD();
    battler.SetRp(battler.GetMaxRp());
    battle.DeselectBattler();

    std::clock_t before = std::clock();
    const auto lap = [&]
    {
        const std::clock_t last = std::exchange(before, std::clock());
        searches.longestStep = std::max(searches.longestStep, 1000. * (before - last) / CLOCKS_PER_SEC);
    };
    battle.SelectBattler(battler);
    ActionSearch search(battle, battler, battle.moveSquareList);
    const stage::RoutineRun run = battle.Owner().Run(search.Run());
    int steps = 0;
    for (lap(); run.Running(); steps++, lap())
        stage::Routines::AfterFixedStep();
    searches.mostSteps = std::max(searches.mostSteps, steps);
}

// Both sides stand mixed, so that there is much to aim at.
void StageMelee(Arena& arena, const std::vector<EnemyIndex>& kinds)
{
    std::vector<Arena::Companion> party;
    for (GameActor* actor : GameParty::GameBattlers())
    {
        const int i = static_cast<int>(party.size());
        party.push_back({actor, {i % 3 * 4 + 1, i / 3 * 4 + 1}});
    }
    std::vector<Arena::Foe> foes;
    for (const EnemyIndex kind : kinds)
    {
        const int i = static_cast<int>(foes.size());
        foes.push_back({kind, {i % 6 * 2, i / 6 * 2}});
    }
    arena.Stage(party, foes);
}

const EnemyGroup& LargestLineUp()
{
    const EnemyGroup* largest = nullptr;
    for (const GameEventType type : Members<GameEventType>())
        for (const EnemyGroup& group : EnemyGroup::GetEnemyGroups(type))
            if (!largest || group.indexList.size() > largest->indexList.size())
                largest = &group;
    return *largest;
}

void FightBandits(Arena& arena)
{
    for (GameActor* actor : GameParty::GameBattlers())
        actor->level = 15;
    arena.Enter(GameEventType::强盗精英);
    arena.PlayOut();
    GameParty::ItemList().clear();
}

} // namespace

// No step of a search should take 2 ms.
static void SearchNineAgainstTwentyEight(benchmark::State& state)
{
    Arena arena;
    JoinParty(arena, 9, 60);
    StageMelee(arena, LargestLineUp().indexList);
    Searches searches;
    for (auto _ : state)
        for (GameBattler* battler : arena.battle->aliveBattlerList())
            Search(*arena.battle, *battler, searches);
    state.counters["longest step, ms"] = searches.longestStep;
    state.counters["most steps"] = searches.mostSteps;
}
BENCHMARK(SearchNineAgainstTwentyEight)->Unit(benchmark::kMillisecond)->Iterations(5);

// An ordinary foe should decide within three steps.
static void SearchOfEveryFoe(benchmark::State& state)
{
    Arena arena;
    JoinParty(arena, 5, 60);
    std::set<EnemyIndex> kinds;
    for (const GameEventType type : Members<GameEventType>())
        for (const EnemyGroup& group : EnemyGroup::GetEnemyGroups(type))
            kinds.insert(group.indexList.begin(), group.indexList.end());
    Searches ordinary, others;
    for (auto _ : state)
        for (const EnemyIndex kind : kinds)
        {
            StageMelee(arena, {kind});
            GameEnemy& foe = *arena.battle->enemyList.front();
            Search(*arena.battle, foe, foe.enemyData().grade == EnemyGrade::Minion ? ordinary : others);
            arena.battle->Escape();
        }
    state.counters["most steps, ordinary"] = ordinary.mostSteps;
    state.counters["most steps, others"] = others.mostSteps;
    state.counters["longest step, ms"] = std::max(ordinary.longestStep, others.longestStep);
}
BENCHMARK(SearchOfEveryFoe)->Unit(benchmark::kMillisecond)->Iterations(1);

// From the request for a battle to the return from it; it should take less than 50 ms.
static void OrdinaryBattle(benchmark::State& state)
{
    Arena arena;
    JoinParty(arena, 4, 15);
    for (auto _ : state)
        FightBandits(arena);
    state.counters["seconds of play"] = {stage::Time::Now(), benchmark::Counter::kAvgIterations};
}
BENCHMARK(OrdinaryBattle)->Unit(benchmark::kMillisecond);

// The heap should be the same after a hundred battles as after five. The spoils are thrown away.
static void MemoryOverManyBattles(benchmark::State& state)
{
    ReadAtStart::All();
    Arena arena;
    JoinParty(arena, 4, 15);
    // Shown before anything is measured, since the first toast loads its font and pictures.
    ToastManager::ShowToast("技能等级提高！");
    for (auto _ : state)
        for (int battles = 1; battles <= 100; battles++)
        {
            FightBandits(arena);
            if (battles == 5 || battles == 100)
                state.counters["KB after " + std::to_string(battles)] = mallinfo2().uordblks / 1024.;
        }
}
BENCHMARK(MemoryOverManyBattles)->Unit(benchmark::kMillisecond)->Iterations(1);
