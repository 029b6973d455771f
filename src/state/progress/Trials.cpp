#include "state/progress/Trials.h"

#include "config/Table.h"
#include "config/names/ItemIndex.h"
#include "config/registries/ItemPools.h"
#include "foundation/ExpandMethod.h"
#include "foundation/Numbers.h"
#include "foundation/RandomSelectManager.h"
#include "state/saves/GlobalDataManager.h"
#include "state/saves/SaveFields.h"

namespace
{

constexpr int piecesPerTrial = 3;

struct TrialRow
{
    int trial = 0;
    std::vector<ItemPool> pools;
    std::vector<int> weights;
};

const TrialRow* RowOf(int trial)
{
    static const auto rows = ReadTable<TrialRow>(
        "trials",
        {{Key("trial"), &TrialRow::trial}, {"pools", &TrialRow::pools}, {"weights", &TrialRow::weights}});
    const auto row = std::ranges::find(rows, trial, &TrialRow::trial);
    return row == rows.end() ? nullptr : &*row;
}

const ReadAtStart atStart([] { RowOf(0); });

} // namespace

std::vector<int> Trials::Weights(int trial, int level)
{
    const TrialRow* row = RowOf(trial);
    std::vector<int> weights = row ? row->weights : std::vector<int>{};
    const float factor = static_cast<float>(level) * 0.1f + 1;
    for (std::size_t tier = 1; tier < weights.size(); tier++)
        weights[tier] = Round(factor * static_cast<float>(weights[tier]));
    return weights;
}

GameItemList Trials::Draw(int trial, int level)
{
    const TrialRow* row = RowOf(trial);
    GameItemList pieces;
    for (int i = 0; row && i < piecesPerTrial; i++)
    {
        const ItemPool pool = RandomSelectManager::GetRandomItem(row->pools, Weights(trial, level));
        pieces.push_back(MakeItem(ExpandMethod::RandomValue(PoolItems(pool))));
    }
    return pieces;
}

GameItemPtr Trials::Kept(const SettlementData& run, int trial)
{
    const auto slot = static_cast<std::size_t>(trial);
    const GameItemPtr piece = slot < run.inheritItems.size() ? run.inheritItems[slot] : nullptr;
    return piece && piece->itemIndex != ItemIndex::Item_null ? piece : nullptr;
}

void Trials::Keep(SettlementData run, int trial, const GameItemPtr& piece)
{
    GameItemPtr copy = piece ? DeserializeObject<GameItem>(SerializeObject(*piece)) : nullptr;
    run.SetInheritItem(std::move(copy), static_cast<std::size_t>(trial));
    GlobalDataManager::SettleSaveData(std::move(run));
}
