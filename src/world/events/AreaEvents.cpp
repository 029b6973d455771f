#include "world/events/AreaEvents.h"

#include "config/Table.h"
#include "config/names/GameEventType.h"
#include "foundation/Numbers.h"
#include "foundation/RandomSelectManager.h"
#include "state/PartyPurse.h"

#include <numeric>

namespace
{

// Written as "野猪*100".
struct Entry
{
    GameEventType event{};
    int weight = 0;
};

bool ReadCell(std::string_view cell, Entry& entry)
{
    const std::size_t star = cell.find('*');
    return star != cell.npos && ::ReadCell(cell.substr(0, star), entry.event) &&
           ::ReadCell(cell.substr(star + 1), entry.weight) && entry.weight >= 0;
}

struct Lists
{
    RandomEventMgrType area{};
    int baseLevel = 0;
    int battles = 0; // out of a hundred events; battles with the possessed count, too
    std::vector<Entry> foes, finds;
    std::vector<Entry> mutants;   // in place of the possessed versions of `foes`
    std::vector<Entry> amongFoes; // further battles, whose weights prestige doesn't change
};

constexpr int mutantBattles = 9; // out of a hundred

const Lists& ListsOf(RandomEventMgrType area)
{
    static const auto table = ReadTable<Lists>("area_events", {{Key("area"), &Lists::area},
                                                               {"baseLevel", &Lists::baseLevel},
                                                               {"battles", &Lists::battles},
                                                               {"foes", &Lists::foes},
                                                               {"finds", &Lists::finds},
                                                               {"mutants", &Lists::mutants},
                                                               {"amongFoes", &Lists::amongFoes}});
    static const Lists none;
    const auto lists = std::ranges::find(table, area, &Lists::area);
    return lists == table.end() ? none : *lists;
}

const ReadAtStart atStart([] { ListsOf({}); });

std::vector<Entry> Mutants(const Lists& lists)
{
    if (!lists.mutants.empty())
        return lists.mutants;
    std::vector<Entry> twins = lists.foes;
    for (Entry& twin : twins)
        twin.event = Parse<GameEventType>(std::string(NameOf(twin.event)).append(possessedEnding))
                         .value_or(twin.event);
    return twins;
}

std::vector<Entry> Candidates(const Lists& lists, int roll)
{
    if (roll >= lists.battles)
        return lists.finds;
    std::vector<Entry> battles = roll < mutantBattles ? Mutants(lists) : lists.foes;
    for (Entry& battle : battles)
        battle.weight = AreaEvents::GetAdjustWeight(battle.weight, lists.baseLevel);
    std::ranges::copy(lists.amongFoes, std::back_inserter(battles));
    return battles;
}

} // namespace

GameEventType AreaEvents::Draw(RandomEventMgrType area)
{
    const std::vector<Entry> candidates = Candidates(ListsOf(area), stage::Random::Int(100));
    const auto drawn = RandomSelectManager::GetRandomIndex(candidates);
    return drawn ? candidates[*drawn].event : GameEventType::金钱_1;
}

std::map<GameEventType, float> AreaEvents::Shares(RandomEventMgrType area)
{
    std::map<GameEventType, float> shares;
    const auto add = [&](const std::vector<Entry>& entries, int ofHundred)
    {
        const int sum = std::accumulate(entries.begin(), entries.end(), 0, [](int weights, const Entry& entry)
                                        { return weights + entry.weight; });
        for (const Entry& entry : entries)
            shares[entry.event] +=
                static_cast<float>(entry.weight * ofHundred) / static_cast<float>(100 * sum);
    };
    const Lists& lists = ListsOf(area);
    add(lists.foes, lists.battles);
    add(lists.finds, 100 - lists.battles);
    return shares;
}

int AreaEvents::GetAdjustWeight(int weight, int baseLevel)
{
    const int above = GameParty::PrestigeLevel() - baseLevel;
    const float factor = above == 1 ? 1.2f : above == 2 ? 1.4f : above == 3 ? 1.6f : 1.8f;
    return Round(static_cast<float>(weight) * factor);
}
