#include "content/ItemTable.h"

#include "Costume.h"
#include "Picture.h"
#include "config/Table.h"
#include "content/ItemRules.h"

#include <set>

// "铁卫 侠客", "法杖", "female" or a name: whoever may wear the piece.
static bool ReadCell(std::string_view cell, EquipConditions& conditions)
{
    const auto add = [](auto& list, std::string_view word)
    {
        return ReadCell(word, list.emplace_back()) || (list.pop_back(), false);
    };
    for (std::string_view word = NextWord(cell); !word.empty(); word = NextWord(cell))
        if (!add(conditions.battlerRoles, word) && !add(conditions.weaponTypes, word) &&
            !add(conditions.sexes, word) && !add(conditions.characterIndices, word))
            return false;
    return true;
}

// "簪 石青 金": a picture of UIResource/形状/, and its dyes.
static Column<ItemData> Shape()
{
    const auto isThere = [](std::string_view word)
    {
        return stage::Pictures::Exists("UIResource/形状/" + std::string(word)) ||
               stage::Costume::Pigment(std::string(word));
    };
    return Checked<ItemData>({"shape", &ItemData::shape}, isThere);
}

static const std::vector<Column<ItemData>>& ThingColumns()
{
    static const std::vector<Column<ItemData>> columns{{"name", &ItemData::index},
                                                       {"number"},
                                                       {"title", &ItemData::itemName},
                                                       {"grade", &ItemData::grade},
                                                       {"level", &ItemData::level},
                                                       {"price", &ItemData::price},
                                                       {"sales", &ItemData::salesPrice},
                                                       {"prestige", &ItemData::prestigePrice},
                                                       {"value", &ItemData::dataValue1},
                                                       {"skills", &ItemData::skillIndexes},
                                                       {"bonus", &ItemData::baseAttr},
                                                       {"from", &ItemData::producerString},
                                                       {"dungeons", &ItemData::producerList},
                                                       Shape(),
                                                       {"text", &ItemData::description}};
    return columns;
}

static const std::vector<Column<ItemData>>& EquipmentColumns()
{
    constexpr auto bond = &ItemData::claspMasterData, myth = &ItemData::mythData;
    constexpr auto entries = &ClaspMasterData::entryList;
    constexpr auto granted = &ClaspMasterData::skillList;
    static const std::vector<Column<ItemData>> columns{{"name", &ItemData::index},
                                                       {"number"},
                                                       {"title", &ItemData::itemName},
                                                       {"grade", &ItemData::grade},
                                                       {"peculiar", &ItemData::isPeculiar},
                                                       {"base", &ItemData::baseAttr},
                                                       {"extra", &ItemData::extraAttr},
                                                       {"skills", &ItemData::skillIndexes},
                                                       {"bound", bond, entries},
                                                       {"boundSkills", bond, granted},
                                                       {"suit", &ItemData::suitType},
                                                       {"who", &ItemData::equipConditions},
                                                       {"myth", myth, entries},
                                                       {"mythSkills", myth, granted},
                                                       Shape()};
    return columns;
}

std::map<ItemIndex, ItemData> ItemKinds()
{
    std::map<ItemIndex, ItemData> items;
    std::set<ItemIndex> seen;
    const auto check = [&](const ItemData& item)
    {
        if (item.grade < 1 || item.grade > 5)
            return "grade: must be 1 to 5";
        if (item.level < 1 || item.level > 5)
            return "level: must be 1 to 5";
        return seen.insert(item.index).second ? "" : "this item has a row already";
    };
    for (std::vector<ItemData> rows : {ReadThings<ItemData>("items", ThingColumns(), check),
                                       ReadThings<ItemData>("equipment", EquipmentColumns(), check)})
        for (ItemData& row : rows)
            items.emplace(row.index, std::move(row));
    NameMissingNumbers("items", "value");

    for (const ItemIndex index : Members<ItemIndex>())
    {
        ItemData& item = items[index];
        item.index = index;
        ItemRules::Classify(item);
        ItemRules::Appraise(item);
    }
    return items;
}
