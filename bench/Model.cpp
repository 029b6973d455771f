#include "Random.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/StateIndex.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/ItemConfig.h"
#include "state/saves/SaveFields.h"

#include <benchmark/benchmark.h>

// A companion as the late game knows them: full equipment, stones, pills and states.
static std::unique_ptr<GameActor> Veteran()
{
    auto hero = std::make_unique<GameActor>(CharacterIndex::zud);
    hero->level = 100;
    hero->breachCount = 9;
    for (const ItemIndex piece : {ItemIndex::碧海神剑, ItemIndex::苍澜手套, ItemIndex::苍澜战袍,
                                  ItemIndex::苍澜长裤, ItemIndex::苍澜长靴, ItemIndex::苍澜耳坠})
        hero->equipmentSlots.addEquipment(MakeItem(piece));
    for (SoulStoneSlot& socket : hero->SoulStoneSlotList())
        socket = {true, MakeItem(ItemIndex::迅风魂石_5_1)};
    for (const ItemIndex pill :
         {ItemIndex::气血丹, ItemIndex::固体丹, ItemIndex::狼王内丹, ItemIndex::九龙丹})
        hero->pelletList.push_back(MakeItem(pill, 5));
    hero->AddState(StateIndex::同心,
                   {{AttributeType::AtkAddition, 0.1f}, {AttributeType::DefAddition, 0.1f}});
    hero->AddState(StateIndex::灼烧, 3);
    return hero;
}

static void ReadAnAttribute(benchmark::State& state)
{
    const auto hero = Veteran();
    for (auto _ : state)
        benchmark::DoNotOptimize(hero->GetAtkAddition());
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(ReadAnAttribute);

// Makes more items than the shops of all cities hold.
static void RefillShops(benchmark::State& state)
{
    std::vector<ItemIndex> kinds;
    for (int i = 0; i < 4500; i++)
    {
        const auto all = Members<ItemIndex>();
        kinds.push_back(all[static_cast<std::size_t>(stage::Random::Int(1, static_cast<int>(all.size())))]);
    }
    for (auto _ : state)
    {
        GameItemList shops;
        for (const ItemIndex kind : kinds)
            shops.push_back(MakeItem(kind));
        benchmark::DoNotOptimize(shops);
    }
}
BENCHMARK(RefillShops)->Unit(benchmark::kMillisecond);

static GameItemList FullBag()
{
    GameItemList bag;
    while (bag.size() < 6000)
        for (const ItemIndex kind : Members<ItemIndex>())
            bag.push_back(MakeItem(kind));
    return bag;
}

static void WriteSixThousandItems(benchmark::State& state)
{
    const GameItemList bag = FullBag();
    for (auto _ : state)
        benchmark::DoNotOptimize(SerializeObject(bag));
}
BENCHMARK(WriteSixThousandItems)->Unit(benchmark::kMillisecond);

static void ReadSixThousandItems(benchmark::State& state)
{
    const std::string text = SerializeObject(FullBag());
    for (auto _ : state)
        benchmark::DoNotOptimize(DeserializeObject<GameItemList>(text));
    state.SetBytesProcessed(state.iterations() * static_cast<std::int64_t>(text.size()));
}
BENCHMARK(ReadSixThousandItems)->Unit(benchmark::kMillisecond);
