#include "model/RandomAttrData.h"

#include "foundation/Numbers.h"
#include "foundation/RandomSelectManager.h"

#include <algorithm>
#include <map>

const std::vector<RandomAttrEntry>& RandomAttrEntry::GetRandomAttrList(RandomAttrType type)
{
    static std::map<RandomAttrType, std::vector<RandomAttrEntry>> pools;
    return pools[type];
}

RandomAttrData RandomAttrEntry::GetRandomAttributeData(RandomAttrType type)
{
    const auto drawn = RandomSelectManager::GetRandomIndex(GetRandomAttrList(type));
    return {static_cast<int>(drawn.value_or(0)), stage::Random::Int(RandomAttrData::RandomAttrMaxValue + 1)};
}

std::optional<AttributeEntry> RandomAttrEntry::GetAttributeEntry(RandomAttrType type, RandomAttrData data)
{
    const auto& pool = GetRandomAttrList(type);
    if (data.index < 0 || data.index >= static_cast<int>(pool.size()))
        return std::nullopt;
    const RandomAttrEntry& entry = pool[static_cast<std::size_t>(data.index)];
    const auto missing = static_cast<float>(RandomAttrData::RandomAttrMaxValue - data.value) / 1000;
    AttributeEntry rolled{entry.type, entry.value * (1 - entry.range * missing)};
    rolled.MakeValueRoundToInt();
    if (IsValueInteger(rolled.type))
        rolled.value = std::max(rolled.value, 1.f);
    return rolled;
}
