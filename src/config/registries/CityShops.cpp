#include "config/Table.h"
#include "config/WeightedItem.h"
#include "config/names/CityIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/ItemPool.h"
#include "config/registries/CityConfig.h"
#include "config/registries/ItemConfig.h"
#include "foundation/ExpandMethod.h"

#include <algorithm>
#include <limits>

// What the shops of the cities have in stock.

namespace
{

// There are 99 pieces, as good as endless, unless the table gives a number.
struct Ware : ItemCount
{
    Ware() { count = 99; }
};

using ::ReadCell;

// Of cities: "3", "1-2", or "3+" for that and all above.
struct Levels
{
    int least = 0, most = std::numeric_limits<int>::max();

    bool Contain(int level) const { return least <= level && level <= most; }
};

bool ReadCell(std::string_view cell, Levels& levels)
{
    if (cell.ends_with('+'))
        return ReadCell(cell.substr(0, cell.size() - 1), levels.least);
    const std::size_t dash = cell.find('-');
    return ReadCell(cell.substr(0, dash), levels.least) &&
           ReadCell(dash == cell.npos ? cell : cell.substr(dash + 1), levels.most) &&
           levels.least <= levels.most;
}

// Some goods, for the shops that they are meant for.
struct Stock
{
    ShopType shop{};
    Levels levels;
    std::vector<CityIndex> in, notIn;

    std::vector<Ware> goods;
    std::vector<WeightedItem> oneOf;
    std::vector<ItemPool> pools; // one piece out of each
    int myth = 0;
    int stones = 0;
    std::vector<int> stoneWeights;
    std::vector<int> equipmentWeights;

    bool IsFor(CityIndex city, ShopType type) const
    {
        const auto named = [&](const std::vector<CityIndex>& cities)
        {
            return std::ranges::find(cities, city) != cities.end();
        };
        return shop == type && levels.Contain(CityConfig::GetCityLevel(city)) && (in.empty() || named(in)) &&
               !named(notIn);
    }
};

constexpr int piecesOfEquipment = 10;

void Add(std::vector<ItemCount>& items, const Stock& stock, CityIndex city)
{
    items.insert(items.end(), stock.goods.begin(), stock.goods.end());
    if (!stock.oneOf.empty())
        items.push_back(WeightedItem::OneOf(stock.oneOf));
    for (const ItemPool pool : stock.pools)
        items.push_back({ExpandMethod::RandomValue(PoolItems(pool))});
    for (int i = 0; i < stock.myth; i++)
        items.push_back({ItemConfig::GetMythMaterialIndex(CityConfig::GetCityLevel(city))});
    for (int i = 0; i < stock.stones; i++)
        items.push_back(
            {ItemConfig::GetRandomSoulStoneIndex(CityConfig::GetCityLevel(city), stock.stoneWeights)});
    const int pieces = stock.equipmentWeights.empty() ? 0 : piecesOfEquipment;
    for (const ItemIndex piece :
         CityConfig::GetRandomEquipmentIndexList(city, stock.equipmentWeights, pieces))
        items.push_back({piece});
}

} // namespace

static const std::vector<Stock>& Stocks()
{
    static const auto stocks = ReadTable<Stock>("shops", {{"shop", &Stock::shop},
                                                          {"level", &Stock::levels},
                                                          {"in", &Stock::in},
                                                          {"notIn", &Stock::notIn},
                                                          {"goods", &Stock::goods},
                                                          {"oneOf", &Stock::oneOf},
                                                          {"pool", &Stock::pools},
                                                          {"myth", &Stock::myth},
                                                          {"stones", &Stock::stones},
                                                          {"stoneWeights", &Stock::stoneWeights},
                                                          {"equipmentWeights", &Stock::equipmentWeights}});
    return stocks;
}

static const ReadAtStart atStart([] { Stocks(); });

std::vector<ItemCount> CityConfig::GetShopItems(CityIndex cityIndex, ShopType shopType)
{
    std::vector<ItemCount> items;
    for (const Stock& stock : Stocks())
        if (stock.IsFor(cityIndex, shopType))
            Add(items, stock, cityIndex);
    return items;
}

std::vector<ItemIndex> CityConfig::GetEquipmentIndexList(CityIndex cityIndex, int grade)
{
    const int level = GetCityLevel(cityIndex);
    if (level > 5)
        return {};
    const bool home = cityIndex == CityIndex::永安城 || cityIndex == CityIndex::平安村;
    const auto pools = [](std::initializer_list<ItemPool> named)
    {
        std::vector<ItemIndex> items;
        for (const ItemPool pool : named)
            items.insert(items.end(), PoolItems(pool).begin(), PoolItems(pool).end());
        return items;
    };
    // Merchants deal in what the foes of their region carry.
    if (level == 1 && grade == 3)
        return home ? pools({ItemPool::野猪王甲, ItemPool::强盗行头})
                    : pools({ItemPool::强盗行头, ItemPool::雪狼行头, ItemPool::毒蝎行头});
    if (level == 5 && grade == 5 && cityIndex <= CityIndex::九黎城)
        return pools({ItemPool::五阶散件});
    if (level == 1 && grade == 2 && home)
        return ItemConfig::GetEquipmentIndexList(level, grade, {ItemIndex::狼牙吊坠, ItemIndex::狼牙指环});

    std::vector<ItemIndex> items = ItemConfig::GetEquipmentIndexList(level, grade);
    const auto more = level == 2 && grade == 3   ? pools({ItemPool::武者套, ItemPool::武者套})
                      : level == 3 && grade == 4 ? pools({ItemPool::黎庶武器})
                                                 : std::vector<ItemIndex>();
    items.insert(items.end(), more.begin(), more.end());
    return items;
}

std::optional<ItemIndex> CityConfig::GetRandomEquipmentIndex(CityIndex cityIndex,
                                                             const std::vector<int>& weightList)
{
    const std::vector<ItemIndex> candidates =
        GetEquipmentIndexList(cityIndex, ItemConfig::GetRandomGrade(weightList));
    return candidates.empty() ? std::nullopt : std::optional(ExpandMethod::RandomValue(candidates));
}

std::vector<ItemIndex> CityConfig::GetRandomEquipmentIndexList(CityIndex cityIndex,
                                                               const std::vector<int>& weightList, int count)
{
    std::vector<ItemIndex> pieces;
    for (int i = 0; i < count; i++)
        if (const auto piece = GetRandomEquipmentIndex(cityIndex, weightList))
            pieces.push_back(*piece);
    return pieces;
}
