#include "config/registries/ItemPools.h"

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
        for (const PoolRow& row :
             ReadTable<PoolRow>("pools", {{"pool", &PoolRow::pool}, {"items", &PoolRow::items}}))
        {
            std::vector<ItemIndex> items;
            for (const Entry& entry : row.items)
            {
                if (entry.pool)
                    items.insert(items.end(), filled[*entry.pool].begin(), filled[*entry.pool].end());
                else
                    items.push_back(entry.item);
            }
            filled[row.pool] = std::move(items);
        }
        return filled;
    }();
    static const std::vector<ItemIndex> none;
    const auto found = pools.find(pool);
    return found == pools.end() ? none : found->second;
}

static const ReadAtStart atStart([] { PoolItems({}); });
