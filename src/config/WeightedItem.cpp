#include "config/WeightedItem.h"

#include "Random.h"
#include "config/Table.h"
#include "foundation/RandomSelectManager.h"

#include <algorithm>

ItemCount WeightedItem::OneOf(const std::vector<WeightedItem>& candidates)
{
    const auto drawn = RandomSelectManager::GetRandomIndex(candidates);
    if (!drawn)
        return {};
    const WeightedItem& candidate = candidates[*drawn];
    return {candidate.index, stage::Random::Int(candidate.least, candidate.most + 1)};
}

bool ReadCell(std::string_view cell, WeightedItem& candidate)
{
    const std::size_t weight = cell.find('*');
    if (weight == cell.npos || !ReadCell(cell.substr(weight + 1), candidate.weight) || candidate.weight < 1)
        return false;
    const std::size_t dash = std::min(cell.find('-'), weight);
    ItemCount least;
    if (!ReadCell(cell.substr(0, dash), least))
        return false;
    candidate.index = least.index;
    candidate.least = candidate.most = least.count;
    return dash == weight || (ReadCell(cell.substr(dash + 1, weight - dash - 1), candidate.most) &&
                              candidate.most >= candidate.least);
}
