#include "content/ItemTable.h"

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

std::map<ItemIndex, ItemData> MakeItems()
{
    std::map<ItemIndex, ItemData> items;
    std::set<ItemIndex> seen;
    const auto once = [&](const ItemData& item)
    {
        return seen.insert(item.index).second ? "" : "this item has a row already";
    };
    const auto take = [&](std::vector<ItemData> rows)
    {
        for (ItemData& row : rows)
            items.try_emplace(row.index, std::move(row));
    };
    take(ReadTable<ItemData>("items",
                             {{"name", &ItemData::index},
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
                              {"shape", &ItemData::shape},
                              {"text", &ItemData::description}},
                             once));
    take(ReadTable<ItemData>(
        "equipment",
        {{"name", &ItemData::index},
         {"title", &ItemData::itemName},
         {"grade", &ItemData::grade},
         {"peculiar", &ItemData::isPeculiar},
         {"base", &ItemData::baseAttr},
         {"extra", &ItemData::extraAttr},
         {"skills", &ItemData::skillIndexes},
         {"bound", [](ItemData& item) -> auto& { return item.claspMasterData.entryList;
}
}
, {"boundSkills", [](ItemData& item) -> auto& {return item.claspMasterData.skillList;
}
}
, {"suit", &ItemData::suitType}, {"who", &ItemData::equipConditions},
    {"myth", [](ItemData& item) -> auto& {return item.mythData.entryList;
}
}
, {"mythSkills", [](ItemData& item) -> auto& {return item.mythData.skillList;
}
}
,
{
    "shape", &ItemData::shape
}
},
        once));

for (const ItemIndex index : Members<ItemIndex>())
{
    ItemData& item = items[index];
    item.index = index;
    ItemRules::Classify(item);
    ItemRules::Appraise(item);
}
return items;
}
