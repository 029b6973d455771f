#include "tasks/TaskRewards.h"

#include "Random.h"
#include "config/Amount.h"
#include "config/Table.h"
#include "config/WeightedItem.h"
#include "config/names/CityIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/ItemIndex.h"
#include "config/registries/CityConfig.h"
#include "config/registries/ItemConfig.h"
#include "tasks/Bounties.h"

#include <algorithm>

namespace
{

struct Pay
{
    int level = 0, difficulty = 0;
    std::vector<CityIndex> in; // only these cities, if any are named
    Amount gold, prestige;     // for errands
    Amount bountyGold, bountyPrestige;
    int huntBonus = 0; // more prestige
    // The weights of equipment by grade; the chance of a soul stone instead, out of a hundred; the weights
    // of soul stones by grade.
    std::vector<int> pieces;
    int stones = 0;
    std::vector<int> stoneWeights;
    std::vector<WeightedItem> oneOf;
    int myth = 0;
};

// The first row that is meant for the city.
const Pay& PayOf(CityIndex city, int difficulty)
{
    static const auto table = ReadTable<Pay>("task_rewards", {{Key("level"), &Pay::level},
                                                              {Key("difficulty"), &Pay::difficulty},
                                                              {Key("in"), &Pay::in},
                                                              {"gold", &Pay::gold},
                                                              {"prestige", &Pay::prestige},
                                                              {"bountyGold", &Pay::bountyGold},
                                                              {"bountyPrestige", &Pay::bountyPrestige},
                                                              {"huntBonus", &Pay::huntBonus},
                                                              {"pieces", &Pay::pieces},
                                                              {"stones", &Pay::stones},
                                                              {"stoneWeights", &Pay::stoneWeights},
                                                              {"oneOf", &Pay::oneOf},
                                                              {"myth", &Pay::myth}});
    static const Pay nothing;
    const int level = CityConfig::GetCityLevel(city), hard = std::clamp(difficulty, 0, 3);
    const auto pay = std::ranges::find_if(table,
                                          [&](const Pay& row)
                                          {
                                              return row.level == level && row.difficulty == hard &&
                                                     (row.in.empty() || std::ranges::count(row.in, city));
                                          });
    return pay == table.end() ? nothing : *pay;
}

const ReadAtStart atStart([] { PayOf({}, 0); });

} // namespace

GameRewards TaskRewards::OfErrand(const GameTask& task)
{
    const Pay& pay = PayOf(task.cityIndex, task.difficulty);
    GameRewards rewards{.gold = pay.gold.Draw(), .prestige = pay.prestige.Draw()};
    if (!task.taskItems.empty() && task.taskItems.front()->CanAsGift())
        rewards.gold = (task.taskItems.front()->itemData->price + rewards.gold / 2) / 5 * 5;
    if (const GameItemPtr item = GetRewardItem(task.cityIndex, task.difficulty))
        rewards.items.push_back(item);
    return rewards;
}

GameRewards TaskRewards::OfBounty(const GameTask& task)
{
    const Pay& pay = PayOf(task.cityIndex, task.difficulty);
    GameRewards rewards{.gold = pay.bountyGold.Draw(), .prestige = pay.bountyPrestige.Draw()};
    if (task.eventType != GameEventType::Null)
    {
        rewards.gold = 0;
        rewards.prestige += pay.huntBonus;
    }
    else if (Bounties::KindOf(task.taskIndex) == Bounties::Kind::Equipment)
        rewards.prestige = 0;
    if (const GameItemPtr item = GetRewardItem(task.cityIndex, task.difficulty))
        rewards.items.push_back(item);
    return rewards;
}

GameItemPtr TaskRewards::GetRewardItem(CityIndex cityIndex, int difficulty)
{
    const Pay& pay = PayOf(cityIndex, difficulty);
    const int level = CityConfig::GetCityLevel(cityIndex);
    constexpr int goods = 60; // out of a hundred
    if (stage::Random::Int(100) < goods)
    {
        std::vector<WeightedItem> candidates = pay.oneOf;
        candidates.push_back({ItemConfig::GetMythMaterialIndex(level), 1, 1, pay.myth});
        const ItemCount drawn = WeightedItem::OneOf(candidates);
        return drawn.index == ItemIndex::Item_null ? nullptr : MakeItem(drawn.index, drawn.count);
    }
    // A hermit keeps neither arms nor stones.
    if (cityIndex == CityIndex::茅草屋)
        return nullptr;
    if (stage::Random::Int(100) < pay.stones)
        return MakeItem(ItemConfig::GetRandomSoulStoneIndex(level, pay.stoneWeights));
    const auto piece = CityConfig::GetRandomEquipmentIndex(cityIndex, pay.pieces);
    return piece ? MakeItem(*piece) : nullptr;
}
