#include "model/Resonance.h"

#include "config/Table.h"
#include "model/GameItem.h"

#include <algorithm>
#include <array>

namespace
{

constexpr std::size_t elements = 5;

struct Row
{
    int stones = 0;
    float raise = 0;
    std::array<std::vector<AttributeEntry>, elements> bonuses;
};

const Row& RowFor(int stones)
{
    static const auto rows = []
    {
        const auto element = [](std::size_t i)
        {
            return [i](Row& row) -> std::vector<AttributeEntry>&
            {
                return row.bonuses[i];
            };
        };
        return ReadTable<Row>("resonance", {{Key("stones"), &Row::stones},
                                            {"raise", &Row::raise},
                                            {"Wind", element(0)},
                                            {"Fire", element(1)},
                                            {"Thunder", element(2)},
                                            {"Ice", element(3)},
                                            {"Water", element(4)}});
    }();
    static const Row none;
    const auto row = std::ranges::find(rows, stones, &Row::stones);
    return row == rows.end() ? none : *row;
}

const ReadAtStart atStart([] { RowFor(0); });

struct Group
{
    std::size_t element = 0;
    int count = 0;
};

} // namespace

void EachResonance(std::span<const GameItem* const> soulStones,
                   FunctionRef<void(const AttributeEntry&)> visit)
{
    std::array<Group, elements> all;
    std::size_t kinds = 0;
    for (const GameItem* stone : soulStones)
    {
        if (stone->itemData->soulStoneType == SoulStoneType::Null)
            continue;
        const std::size_t element = static_cast<std::size_t>(stone->itemData->soulStoneType) - 1;
        const auto end = all.begin() + static_cast<std::ptrdiff_t>(kinds);
        const auto group =
            std::find_if(all.begin(), end, [&](const Group& g) { return g.element == element; });
        if (group == end)
            all[kinds++] = {element, 1};
        else
            group->count++;
    }
    if (kinds == elements)
    {
        visit({AttributeType::PhyDmgAddition, 0.4f});
        return;
    }

    // The largest group first; groups of the same size in the order of their sockets.
    float factor = 1;
    for (int count = static_cast<int>(soulStones.size()); count > 0; count--)
        for (std::size_t i = 0; i < kinds; i++)
        {
            if (all[i].count != count)
                continue;
            const Row& row = RowFor(count);
            for (AttributeEntry entry : row.bonuses[all[i].element])
            {
                entry.value *= factor;
                entry.MakeValueRoundToInt();
                visit(entry);
            }
            factor += row.raise;
        }
}
