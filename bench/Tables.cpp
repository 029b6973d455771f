#include "Game.h"
#include "config/Table.h"
#include "config/registries/CityConfig.h"

#include <benchmark/benchmark.h>

// All tables, as the game reads them when it starts; within 50 ms. They are read only once.
static void ReadAllTables(benchmark::State& state)
{
    benchmark::DoNotOptimize(&Game::Start); // brings every reader into this program
    for (auto _ : state)
        ReadAtStart::All();
}
BENCHMARK(ReadAllTables)->Iterations(1)->Unit(benchmark::kMillisecond);

// Every shop of every city at once, as on a day when all of them are restocked.
static void RefillAllShops(benchmark::State& state)
{
    for (auto _ : state)
        for (const CityIndex city : Members<CityIndex>())
            for (const ShopType shop : Members<ShopType>())
                benchmark::DoNotOptimize(CityConfig::GetShopItems(city, shop));
}
BENCHMARK(RefillAllShops)->Unit(benchmark::kMillisecond);
