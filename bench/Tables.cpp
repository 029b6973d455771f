#include "config/CityConfig.h"
#include "config/EnemyConfig.h"
#include "config/ItemConfig.h"
#include "content/EnemyDrops.h"
#include "content/EnemyGroup.h"

#include <benchmark/benchmark.h>

// What the game reads before anyone can act; all of it within 50 ms.
static void ReadAllTables(benchmark::State& state)
{
    for (auto _ : state)
    {
        ItemConfig::SetInstance(nullptr);
        EnemyConfig::SetInstance(nullptr);
        EnemyDrops::SetInstance(nullptr);
        benchmark::DoNotOptimize(ItemConfig::GetItemData(ItemIndex::铁剑));
        benchmark::DoNotOptimize(EnemyConfig::GetEnemyData(EnemyIndex::野猪));
        benchmark::DoNotOptimize(EnemyDrops::GetInstance().Of(EnemyIndex::野猪));
        benchmark::DoNotOptimize(EnemyGroup::GetEnemyGroups(GameEventType::野猪));
        benchmark::DoNotOptimize(CityConfig::GetShopItems(CityIndex::永安城, ShopType::杂货店));
    }
}
BENCHMARK(ReadAllTables)->Unit(benchmark::kMillisecond);

// Every shop of every city at once, as the turn of the days brings it.
static void RefillAllShops(benchmark::State& state)
{
    for (auto _ : state)
        for (const CityIndex city : Members<CityIndex>())
            for (const ShopType shop : Members<ShopType>())
                benchmark::DoNotOptimize(CityConfig::GetShopItems(city, shop));
}
BENCHMARK(RefillAllShops)->Unit(benchmark::kMillisecond);
