#include "content/EnemyDropItem.h"

#include "config/ItemCount.h"
#include "config/Table.h"
#include "config/registries/ItemConfig.h"
#include "config/registries/ItemPools.h"

namespace
{

// "鼠胆x2*20"
bool ReadEntry(std::string_view word, EnemyDropEntry& entry)
{
    ItemCount item;
    const std::size_t star = word.find('*');
    if (!ReadCell(word.substr(0, star), item))
        return false;
    entry.itemIndex = item.index;
    entry.count = item.count;
    return star == word.npos || (ReadCell(word.substr(star + 1), entry.weight) && entry.weight > 0);
}

// "武者短靴" or "@武者套"
bool ReadItems(std::string_view word, std::vector<ItemIndex>& items)
{
    if (!word.starts_with('@'))
        return ReadCell(word, items.emplace_back());
    ItemPool pool{};
    if (!ReadCell(word.substr(1), pool))
        return false;
    items.insert(items.end(), PoolItems(pool).begin(), PoolItems(pool).end());
    return true;
}

bool IsEquipment(std::string_view word)
{
    const auto digit = [&](std::size_t at)
    {
        return word[at] >= '0' && word[at] <= '9';
    };
    return word.size() >= 4 && word[0] == 'L' && digit(1) && word[2] == 'G' && digit(3);
}

// "L2G4-狼牙指环-@武者套"
bool ReadEquipment(std::string_view word, std::vector<ItemIndex>& items)
{
    std::vector<ItemIndex> without;
    for (std::string_view rest = word.substr(4); !rest.empty();)
    {
        const std::size_t end = std::min(rest.find('-', 1), rest.size());
        if (rest[0] != '-' || !ReadItems(rest.substr(1, end - 1), without))
            return false;
        rest.remove_prefix(end);
    }
    items = ItemConfig::GetEquipmentIndexList(word[1] - '0', word[3] - '0', without);
    return true;
}

bool ReadWord(std::string_view word, std::vector<EnemyDropEntry>& entries)
{
    const bool equipment = IsEquipment(word);
    if (!equipment && !word.starts_with('@'))
        return ReadEntry(word, entries.emplace_back());

    std::vector<ItemIndex> items;
    if (!(equipment ? ReadEquipment(word, items) : ReadItems(word, items)))
        return false;
    for (const ItemIndex item : items)
        entries.push_back({.itemIndex = item});
    return true;
}

} // namespace

bool ReadCell(std::string_view cell, std::vector<EnemyDropEntry>& entries)
{
    for (std::string_view word = NextWord(cell); !word.empty(); word = NextWord(cell))
        if (!ReadWord(word, entries))
            return false;
    return !entries.empty();
}

bool ReadCell(std::string_view cell, std::vector<EnemyDropItem>& items)
{
    for (bool more = true; more;)
    {
        const std::size_t end = std::min(cell.find(';'), cell.size());
        std::string_view text = cell.substr(0, end);
        more = end < cell.size();
        cell.remove_prefix(end + more);

        EnemyDropItem& item = items.emplace_back();
        if (!ReadCell(NextWord(text), item.probability) || !ReadCell(text, item.dropEntries))
            return false;
    }
    return true;
}
