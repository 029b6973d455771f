#include "model/RandomAttrData.h"

#include "Random.h"
#include "config/GameConfig.h"
#include "config/Table.h"
#include "config/names/RandomAttrType.h"
#include "foundation/Numbers.h"
#include "foundation/RandomSelectManager.h"
#include "model/TierValue.h"
#include "state/GamePartyData.h"
#include "state/PartyRecord.h"

#include <algorithm>
#include <map>

using enum RandomAttrType;

namespace
{

struct Affix
{
    std::string pool;
    int place = 0;
    RandomAttrEntry entry;
    TierValue value;
};

// The pools of all tiers of equipment share their rows, and so do the soul stones' random ones.
std::pair<std::string_view, int> FamilyAndTier(RandomAttrType type)
{
    const int value = static_cast<int>(type);
    if (type < 魂石基础_1_1)
        return {value % 100 == 0 ? "普通" : "稀有", value / 100 + 1};
    if (type >= 魂石随机_1 && type <= 魂石随机_5)
        return {"魂石随机", (value - static_cast<int>(魂石随机_1)) / 10 + 1};
    return {NameOf(type), 1};
}

std::string Problem(const Affix& row)
{
    constexpr int lastPlace = 999;
    if (row.place < 0 || row.place > lastPlace)
        return "place: must be 0 to 999";
    const auto isOfPool = [&](RandomAttrType type)
    {
        return FamilyAndTier(type).first == row.pool;
    };
    return std::ranges::any_of(Members<RandomAttrType>(), isOfPool) ? "" : "pool: no piece draws from it";
}

std::vector<Affix> ReadAffixes()
{
    return ReadTable<Affix>("affixes",
                            {{Key("pool"), &Affix::pool},
                             {Key("place"), &Affix::place},
                             {"attribute", &Affix::entry, &RandomAttrEntry::type},
                             {"value", &Affix::value},
                             {"range", &Affix::entry, &RandomAttrEntry::range},
                             {"weight", &Affix::entry, &RandomAttrEntry::weight}},
                            Problem);
}

// Saves hold an affix by its place in the pool, so a place without a row stays as a gap.
void Enter(std::vector<RandomAttrEntry>& pool, const Affix& affix, int tier)
{
    const auto place = static_cast<std::size_t>(affix.place);
    RandomAttrEntry gap;
    gap.weight = 0;
    pool.resize(std::max(pool.size(), place + 1), gap);
    pool[place] = affix.entry;
    pool[place].value = affix.value.At(tier);
}

std::map<RandomAttrType, std::vector<RandomAttrEntry>> MakePools()
{
    const auto affixes = ReadAffixes();
    std::map<RandomAttrType, std::vector<RandomAttrEntry>> pools;
    for (const RandomAttrType type : Members<RandomAttrType>())
    {
        const auto [family, tier] = FamilyAndTier(type);
        for (const Affix& affix : affixes)
            if (affix.pool == family)
                Enter(pools[type], affix, tier);
    }
    return pools;
}

// Both bounds can come up.
int Between(int from, int to)
{
    return stage::Random::Int(from, to + 1);
}

int RollQuality(RandomAttrType type, int difficulty)
{
    if (type >= 神话随机)
        return Between(0, Round(1000 * (1 + 0.08f * static_cast<float>(difficulty))));
    if (difficulty == 2 && stage::Random::Int(100) < 16)
        return Between(1000, 1200);
    if (difficulty > 2 && stage::Random::Int(100) < 20)
        return Between(1000, 1300);
    return stage::Random::Int(2) == 0 ? Between(0, 500) : Between(501, 1000);
}

} // namespace

const std::vector<RandomAttrEntry>& RandomAttrEntry::GetRandomAttrList(RandomAttrType type)
{
    static const auto pools = MakePools();
    static const std::vector<RandomAttrEntry> none;
    const auto pool = pools.find(type);
    return pool == pools.end() ? none : pool->second;
}

static const ReadAtStart atStart([] { RandomAttrEntry::GetRandomAttrList({}); });

RandomAttrData RandomAttrEntry::GetRandomAttributeData(RandomAttrType type)
{
    const auto drawn = RandomSelectManager::GetRandomIndex(GetRandomAttrList(type));
    return {static_cast<int>(drawn.value_or(0)), RollQuality(type, GameParty::partyData->level)};
}

std::optional<AttributeEntry> RandomAttrEntry::GetAttributeEntry(RandomAttrType type, RandomAttrData data)
{
    const auto& pool = GetRandomAttrList(type);
    if (data.index < 0 || data.index >= static_cast<int>(pool.size()))
        return std::nullopt;
    const RandomAttrEntry& entry = pool[static_cast<std::size_t>(data.index)];
    if (entry.value == 0) // a gap
        return std::nullopt;
    const auto missing = static_cast<float>(RandomAttrData::RandomAttrMaxValue - data.value);
    AttributeEntry rolled{entry.type, entry.value * (1 - entry.range * missing / 1000)};
    rolled.MakeValueRoundToInt();
    if (IsValueInteger(rolled.type))
        rolled.value = std::max(rolled.value, 1.f);
    return rolled;
}

int AttributeEntry::GetEntryGrade(RandomAttrType pool, RandomAttrData roll) const
{
    const auto isBetterThan = [&](int quality)
    {
        return value > RandomAttrEntry::GetAttributeEntry(pool, {roll.index, quality}).value_or(*this).value;
    };
    int grade = 1;
    while (grade < 5 && isBetterThan(grade * RandomAttrData::RandomAttrMaxValue / 4))
        grade++;
    return grade;
}

stage::Color AttributeEntry::GetEntryColor(RandomAttrType pool, RandomAttrData roll) const
{
    return GameConfig::GetItemColor(GetEntryGrade(pool, roll));
}
