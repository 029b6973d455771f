#include "config/registries/ItemPools.h"

#include "Find.h"
#include "config/Table.h"
#include "config/names/ItemIndex.h"

#include <map>

namespace
{

// An item, or "@" and a pool of the lines above, whose items follow here.
struct Entry
{
    ItemIndex item = ItemIndex::Item_null;
    std::optional<ItemPool> pool;
};

bool ReadCell(std::string_view cell, Entry& entry)
{
    if (!cell.starts_with('@'))
        return ReadCell(cell, entry.item);
    entry.pool = Parse<ItemPool>(cell.substr(1));
    return entry.pool.has_value();
}

struct PoolRow
{
    ItemPool pool{};
    std::vector<Entry> items;
};

} // namespace

const std::vector<ItemIndex>& PoolItems(ItemPool pool)
{
    static const auto pools = []
    {
        std::map<ItemPool, std::vector<ItemIndex>> filled;
        const auto fill = [&](const PoolRow& row) -> std::string
        {
            std::vector<ItemIndex> items;
            for (const Entry& entry : row.items)
            {
                const auto* other = entry.pool ? stage::Find(filled, *entry.pool) : nullptr;
                if (other)
                    items.insert(items.end(), other->begin(), other->end());
                else if (entry.pool)
                    return "no row above it fills @" + std::string(NameOf(*entry.pool));
                else
                    items.push_back(entry.item);
            }
            filled.emplace(row.pool, std::move(items));
            return "";
        };
        ReadTable<PoolRow>("pools", {{Key("pool"), &PoolRow::pool}, {"items", &PoolRow::items}}, fill);
        return filled;
    }();
    static const std::vector<ItemIndex> none;
    const auto found = pools.find(pool);
    return found == pools.end() ? none : found->second;
}

static const ReadAtStart atStart([] { PoolItems({}); });
