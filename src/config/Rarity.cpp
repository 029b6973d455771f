#include "config/Rarity.h"

#include "Random.h"
#include "config/Table.h"
#include "foundation/RandomSelectManager.h"

#include <algorithm>

ItemCount Rarity::OneOf(const std::vector<Rarity>& rarities)
{
    const auto drawn = RandomSelectManager::GetRandomIndex(rarities);
    if (!drawn)
        return {};
    const Rarity& rarity = rarities[*drawn];
    return {rarity.index, stage::Random::Int(rarity.least, rarity.most + 1)};
}

bool ReadCell(std::string_view cell, Rarity& rarity)
{
    const std::size_t weight = cell.find('*');
    if (weight == cell.npos || !ReadCell(cell.substr(weight + 1), rarity.weight) || rarity.weight < 1)
        return false;
    const std::size_t dash = std::min(cell.find('-'), weight);
    ItemCount least;
    if (!ReadCell(cell.substr(0, dash), least))
        return false;
    rarity.index = least.index;
    rarity.least = rarity.most = least.count;
    return dash == weight ||
           (ReadCell(cell.substr(dash + 1, weight - dash - 1), rarity.most) && rarity.most >= rarity.least);
}
