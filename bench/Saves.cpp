#include "Driver.h"
#include "Files.h"
#include "Game.h"
#include "config/names/VariableIndex.h"
#include "foundation/ThreadManager.h"
#include "model/GameItem.h"
#include "state/GameData.h"
#include "state/GameParty.h"
#include "state/saves/SaveData.h"
#include "state/saves/SaveManager.h"
#include "world/Land.h"
#include "world/events/GameEventManager.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace
{

// A run after sixty hours: 6,000 things in the bag, every shop filled, everybody with their wares, the whole
// land explored and all its areas full.
class FullGame
{
public:
    FullGame()
    {
        stage::Files::SetDataFolder((std::filesystem::temp_directory_path() / "bench_saves").string());
        Game::Start();
        driver.Wait(1);
        GameParty::StartNewGame(0);
        driver.Wait(1);
        while (GameParty::ItemList().size() < 6000)
            for (const ItemIndex kind : Members<ItemIndex>())
                GameParty::ItemList().push_back(MakeItem(kind));
        const Land& land = Land::Get();
        for (int x = 0; x < land.width; x++)
            for (int y = 0; y < land.height; y++)
                MaskTilemap::SetPosExplored(land.least + GridPos{x, y});
        // Each round draws anew how far an area fills up, so it takes some rounds until each has its most.
        GameData::SetVariable(VariableIndex::魔劫降临主线, 2);
        for (int round = 0; round < 100; round++)
        {
            GameEventManager::radnomRefreshData.clear();
            GameEventManager::TimeUpdate();
        }
    }
    ~FullGame() { std::filesystem::remove_all(stage::Files::DataFolder()); }

    stage::Driver driver;
};

void Checkpoint(benchmark::State& state)
{
    const FullGame game;
    for (auto _ : state)
        GameParty::TemporarySave();
    state.counters["MB"] = static_cast<double>(SerializeObject(SaveManager::CreateSaveData()).size()) / 1e6;
    state.counters["events"] = static_cast<double>(GameEventManager::GetGameEvents().size());
}
BENCHMARK(Checkpoint)->Unit(benchmark::kMillisecond);

// Text, cipher and disk.
void SaveFile(benchmark::State& state)
{
    const FullGame game;
    for (auto _ : state)
        SaveManager::SaveGame(0);
}
BENCHMARK(SaveFile)->Unit(benchmark::kMillisecond)->UseRealTime();

// What an autosave takes of its frame.
void AutosaveOnTheMainThread(benchmark::State& state)
{
    FullGame game;
    for (auto _ : state)
    {
        SaveManager::autoSaveTicks = 0;
        SaveManager::CheckAutoSave();
        state.PauseTiming();
        ThreadManager::Wait();
        game.driver.Frames(1);
        state.ResumeTiming();
    }
}
BENCHMARK(AutosaveOnTheMainThread)->Unit(benchmark::kMillisecond);

// Reads, decrypts and parses a save, until each part of the game has taken over its data.
void LoadFile(benchmark::State& state)
{
    const FullGame game;
    SaveManager::SaveGame(0);
    for (auto _ : state)
    {
        const auto save = SaveManager::GetSaveData(0);
        GameParty::LoadSaveData(*save);
    }
}
BENCHMARK(LoadFile)->Unit(benchmark::kMillisecond)->UseRealTime();

// With one autosave more than are kept, so that all others are looked at before the oldest goes.
void ListAutosaves(benchmark::State& state)
{
    const FullGame game;
    for (int i = 0; i < SaveManager::maxSaveCount; i++)
        SaveManager::AutoSaveData();
    for (auto _ : state)
    {
        state.PauseTiming();
        SaveManager::AutoSaveData();
        state.ResumeTiming();
        SaveManager::GetAutoSaveDataPreivews();
    }
}
BENCHMARK(ListAutosaves)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
