#include "config/Table.h"
#include "config/names/ItemIndex.h"
#include "config/registries/ItemConfig.h"
#include "dungeon/SecretPlace.h"
#include "foundation/ExpandMethod.h"
#include "model/GameItem.h"

namespace
{

// Items, or "@" and a pool.
struct Kinds
{
    std::vector<ItemIndex> all;
};

bool ReadCell(std::string_view cell, Kinds& kinds)
{
    for (std::string_view word = NextWord(cell); !word.empty(); word = NextWord(cell))
    {
        const auto pool = word.starts_with('@') ? Parse<ItemPool>(word.substr(1)) : std::nullopt;
        if (pool)
            std::ranges::copy(PoolItems(*pool), std::back_inserter(kinds.all));
        else if (!::ReadCell(word, kinds.all.emplace_back()))
            return false;
    }
    return true;
}

struct Pool
{
    std::vector<SecretPlaceIndex> dungeons;
    int grade = 0;
    Kinds items, without;
};

const std::vector<Pool>& Pools()
{
    static const auto rows = ReadTable<Pool>("dungeon_equipment", {{Key("dungeons"), &Pool::dungeons},
                                                                   {Key("grade"), &Pool::grade},
                                                                   {"items", &Pool::items},
                                                                   {"without", &Pool::without}});
    return rows;
}

const ReadAtStart atStart([] { Pools(); });

int BestGradeAt(int level)
{
    return 3 + level / 2;
}

} // namespace

std::vector<ItemIndex> SecretPlace::GetEquipmentIndexList(int grade) const
{
    if (!IsRift() && grade > BestGradeAt(level))
        return {};
    const auto own = std::ranges::find_if(Pools(), [&](const Pool& pool)
                                          { return pool.grade == grade && IsAmong(pool.dungeons); });
    if (own == Pools().end())
        return ItemConfig::GetEquipmentIndexList(level, grade);

    auto kinds = own->items.all.empty() ? ItemConfig::GetEquipmentIndexList(level, grade) : own->items.all;
    for (const ItemIndex unwanted : own->without.all)
        if (const auto first = std::ranges::find(kinds, unwanted); first != kinds.end())
            kinds.erase(first);
    return kinds;
}

ItemIndex SecretPlace::GetRandomEquipmentIndex(const std::vector<int>& weightList) const
{
    if (std::ranges::none_of(weightList, [](int weight) { return weight > 0; }))
        return ItemIndex::Item_null;
    const auto pool = GetEquipmentIndexList(ItemConfig::GetRandomGrade(weightList));
    return pool.empty() ? ItemIndex::Item_null : ExpandMethod::RandomValue(pool);
}

GameItemPtr SecretPlace::GetRandomEquipment(const std::vector<int>& weightList) const
{
    const ItemIndex kind = GetRandomEquipmentIndex(weightList);
    return kind == ItemIndex::Item_null ? nullptr : MakeItem(kind);
}

std::vector<ItemIndex> SecretPlace::GetRandomEquipmentIndexList(const std::vector<int>& weightList,
                                                                int count) const
{
    std::vector<ItemIndex> kinds;
    for (int i = 0; i < count; ++i)
        kinds.push_back(GetRandomEquipmentIndex(weightList));
    std::erase(kinds, ItemIndex::Item_null);
    return kinds;
}
