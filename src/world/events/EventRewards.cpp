#include "world/events/EventRewards.h"

#include "config/Amount.h"
#include "config/Table.h"
#include "config/WeightedItem.h"
#include "config/names/GameEventType.h"
#include "config/names/ItemIndex.h"
#include "config/registries/ItemConfig.h"
#include "foundation/ExpandMethod.h"
#include "foundation/Numbers.h"
#include "foundation/RandomSelectManager.h"
#include "model/GameItem.h"

using ExpandMethod::RandomValue;
using stage::Random;

namespace
{

struct Find
{
    GameEventType event = GameEventType::Null;
    Amount gold;
    int presents = 0; // their level
    std::vector<WeightedItem> oneOf;
};

struct Good
{
    ItemIndex item{};
    int level = 0, weight = 0;
    Amount count{1, 1};
    float upTo = 0; // in place of the count: the whole part of a number from 1 up to this
};

struct Chest
{
    int level = 0;
    int finePresent = 0; // the grade of the rarer presents
    std::vector<int> stoneWeights, pieceWeights;
    std::vector<ItemPool> pools3, pools4; // that join the equipment of these grades
};

struct FixedChest
{
    MapFixedEventType chest{};
    std::vector<ItemCount> items;
    Amount gold;
    int prestige = 0;
    std::vector<ItemPool> pool;
    int myth = 0, stone = 0; // their levels
    std::vector<int> stoneWeights;
    std::vector<int> piece; // level and grade
};

struct Tables
{
    std::vector<Find> finds = ReadTable<Find>("finds", {{Key("event"), &Find::event},
                                                        {"gold", &Find::gold},
                                                        {"presents", &Find::presents},
                                                        {"oneOf", &Find::oneOf}});
    std::vector<Good> goods = ReadTable<Good>("chest_goods", {{Key("item"), &Good::item},
                                                              {Key("level"), &Good::level},
                                                              {"weight", &Good::weight},
                                                              {"count", &Good::count},
                                                              {"upTo", &Good::upTo}});
    std::vector<Chest> chests = ReadTable<Chest>("chests", {{Key("level"), &Chest::level},
                                                            {"finePresent", &Chest::finePresent},
                                                            {"stoneWeights", &Chest::stoneWeights},
                                                            {"pieceWeights", &Chest::pieceWeights},
                                                            {"pools3", &Chest::pools3},
                                                            {"pools4", &Chest::pools4}});
    std::vector<FixedChest> fixedChests = ReadTable<FixedChest>(
        "fixed_chests",
        {{Key("chest"), &FixedChest::chest},
         {"items", &FixedChest::items},
         {"gold", &FixedChest::gold},
         {"prestige", &FixedChest::prestige},
         {"pool", &FixedChest::pool},
         {"myth", &FixedChest::myth},
         {"stone", &FixedChest::stone},
         {"stoneWeights", &FixedChest::stoneWeights},
         {"piece", &FixedChest::piece}},
        [](const FixedChest& row)
        { return row.piece.empty() || row.piece.size() == 2 ? "" : "a piece is a level and a grade"; });
};

const Tables& TheTables()
{
    static const Tables tables;
    return tables;
}

const ReadAtStart atStart([] { TheTables(); });

void Add(GameRewards& rewards, ItemCount drawn)
{
    if (drawn.index != ItemIndex::Item_null)
        rewards.items.push_back(MakeItem(drawn.index, drawn.count));
}

ItemCount AnyOf(const std::vector<ItemIndex>& kinds)
{
    return kinds.empty() ? ItemCount{} : ItemCount{RandomValue(kinds)};
}

// Materials of a higher grade come in smaller numbers.
ItemCount Material(GameEventType find)
{
    const auto kind = Parse<ItemIndex>(NameOf(find));
    const ItemData* material = kind ? ItemConfig::GetItemData(*kind) : nullptr;
    if (!material)
        return {};
    const int least = material->grade > 1 ? 2 : 3;
    return {material->index, least + RandomSelectManager::GetRandomItem<int>({0, 1, 2}, {50, 20, 5})};
}

ItemCount Present(int level, int plainWeight, int fineGrade, int fineWeight)
{
    const int grade = Random::Int(plainWeight + fineWeight) < plainWeight ? 1 : fineGrade;
    return AnyOf(ItemConfig::GetGiftIndexList(level, grade));
}

ItemCount Consumable(int level)
{
    std::vector<Good> goods = TheTables().goods;
    std::erase_if(goods, [&](const Good& good) { return good.level != level; });
    const auto drawn = RandomSelectManager::GetRandomIndex(goods);
    if (!drawn)
        return {};
    const Good& good = goods[*drawn];
    return {good.item, good.upTo > 1 ? Truncate(Random::Float(1, good.upTo)) : good.count.Draw()};
}

ItemCount Piece(const Chest& chest)
{
    const int grade = ItemConfig::GetRandomGrade(chest.pieceWeights);
    std::vector<ItemIndex> kinds = ItemConfig::GetEquipmentIndexList(chest.level, grade);
    if (grade == 3 || grade == 4)
        for (const ItemPool pool : grade == 3 ? chest.pools3 : chest.pools4)
            std::ranges::copy(PoolItems(pool), std::back_inserter(kinds));
    return AnyOf(kinds);
}

ItemCount Content(const Chest& chest)
{
    const int roll = Random::Int(100);
    if (roll < 60)
        return Consumable(chest.level);
    if (roll < 70)
        return Present(chest.level, 30, chest.finePresent, 10);
    if (roll < 80)
        return {ItemConfig::GetRandomSoulStoneIndex(chest.level, chest.stoneWeights)};
    return Piece(chest);
}

} // namespace

GameRewards EventRewards::MakeFindRewards(GameEventType find)
{
    GameRewards rewards;
    const auto& finds = TheTables().finds;
    const auto row = std::ranges::find(finds, find, &Find::event);
    if (row == finds.end())
        Add(rewards, Material(find));
    else if (row->presents > 0)
        Add(rewards, Present(row->presents, 40, 2, 5));
    else if (!row->oneOf.empty())
        Add(rewards, WeightedItem::OneOf(row->oneOf));
    else
        rewards.gold = row->gold.Draw();
    return rewards;
}

GameRewards EventRewards::MakeChestRewards(GameEventType chest)
{
    const int level = (static_cast<int>(chest) - static_cast<int>(GameEventType::宝箱_1_1)) / 10 + 1;
    const auto& chests = TheTables().chests;
    const auto row = std::ranges::find(chests, level, &Chest::level);
    if (row == chests.end())
        return {};
    GameRewards rewards;
    Add(rewards, Content(*row));
    if (Random::Int(100) < 30)
        rewards.gold = (2 * Random::Int(16) + 10) * level + 10;
    return rewards;
}

GameRewards EventRewards::MakeChestRewards(MapFixedEventType chest)
{
    const auto& chests = TheTables().fixedChests;
    const auto row = std::ranges::find(chests, chest, &FixedChest::chest);
    if (row == chests.end())
        return {};
    GameRewards rewards{.gold = row->gold.Draw(), .prestige = row->prestige};
    for (const ItemPool pool : row->pool)
        Add(rewards, AnyOf(PoolItems(pool)));
    if (row->myth > 0)
        Add(rewards, {ItemConfig::GetMythMaterialIndex(row->myth)});
    if (row->stone > 0)
        Add(rewards, {ItemConfig::GetRandomSoulStoneIndex(row->stone, row->stoneWeights)});
    if (!row->piece.empty())
        Add(rewards, AnyOf(ItemConfig::GetEquipmentIndexList(row->piece[0], row->piece[1])));
    for (const ItemCount item : row->items)
        Add(rewards, item);
    return rewards;
}
