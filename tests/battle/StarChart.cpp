// The stars that bring the party most.

#include "battle/Upkeep.h"
#include "config/names/AttributeType.h"
#include "config/names/StarDiskIndex.h"
#include "state/PartyMembers.h"
#include "state/PartyPurse.h"
#include "state/PartyRecord.h"
#include "state/progress/StarDiskDraft.h"

#include <map>

namespace
{

using enum StarDiskIndex;

constexpr std::array rowsOfPlaces{出战人数Ⅰ, 出战人数Ⅱ, 出战人数Ⅲ, 出战人数Ⅳ};

// What one level of each star adds to the party, as a share of what it has.
std::map<StarDiskIndex, double> WorthOfStars()
{
    // Experience pays in the long run.
    constexpr double worthOfExp = 0.3, worthOfABond = 0.03;
    std::map<StarDiskIndex, double> worth;
    const double whole = Upkeep::PartyWorth();
    for (const auto& [index, star] : StarDiskManager::StarItemDic())
        for (const auto& [type, value] : star.attributeEntries)
        {
            const auto before = StarDiskManager::attributeDic;
            float& total = StarDiskManager::attributeDic[static_cast<std::size_t>(type)];
            total = AttributeEntry::Addition(total, value, type);
            worth[index] +=
                type == AttributeType::ExpAddition ? worthOfExp * value : Upkeep::PartyWorth() / whole - 1;
            StarDiskManager::attributeDic = before;
        }
    constexpr std::size_t fighters = 9, assistants = 3;
    if (GameParty::GameCharacters().size() >= fighters + assistants)
        worth[助战位] = worthOfABond;
    return worth;
}

// The missing levels on the way to a certain level of a star. Those of the stars that it needs come first.
struct StarPath
{
    std::vector<const StarDiskItem*> levels;
    int cost = 0;
    double worth = 0;

    void Add(const StarDiskDraft& chart, const StarDiskItem& star, int level,
             const std::map<StarDiskIndex, double>& worths)
    {
        for (const StarDiskIndex previous : star.previousIndexList)
            Add(chart, StarDiskManager::StarItemDic().at(previous), star.RequiredLevel(previous), worths);
        for (auto lit = chart.Level(star) + std::ranges::count(levels, &star); lit < level; lit++)
        {
            levels.push_back(&star);
            cost += star.starPointCost;
            const auto own = worths.find(star.index);
            worth += own == worths.end() ? 0 : own->second;
        }
    }
};

} // namespace

// Lights whatever brings most for each stone: a star with all that it takes to reach it, or another place on
// the field. When the stones run out, the last of these is only begun.
static void Extend(StarDiskDraft& chart, int fighters, const std::map<StarDiskIndex, double>& worths)
{
    const auto& stars = StarDiskManager::StarItemDic();
    int places = GameParty::GetMaxEmbattleCount();
    for (const StarDiskIndex row : rowsOfPlaces)
        places += chart.Level(stars.at(row)) - StarDiskManager::LevelOf(row, GameParty::StarPartyDic());
    while (true)
    {
        StarPath best;
        const auto consider = [&](const StarPath& path)
        {
            if (path.worth * std::max(best.cost, 1) > best.worth * path.cost)
                best = path;
        };
        for (const auto& [index, star] : stars)
            for (int level = chart.Level(star) + 1; worths.contains(index) && level <= star.maxLevel; level++)
            {
                StarPath path;
                path.Add(chart, star, level, worths);
                consider(path);
            }
        const auto isOpen = [&](StarDiskIndex place)
        {
            return chart.IsOpen(stars.at(place)) && chart.Level(stars.at(place)) < stars.at(place).maxLevel;
        };
        const auto place = std::ranges::find_if(rowsOfPlaces, isOpen);
        if (places < fighters && place != rowsOfPlaces.end())
            consider({{&stars.at(*place)}, stars.at(*place).starPointCost, 0.8 / places});
        const bool isPaid = best.cost <= chart.FreePoints();
        for (const StarDiskItem* star : best.levels)
            chart.Raise(*star);
        if (!isPaid || best.levels.empty())
            return;
        places += place != rowsOfPlaces.end() && best.levels.front() == &stars.at(*place);
    }
}

static double WorthOf(const StarDiskDraft& chart, const std::map<StarDiskIndex, double>& worths)
{
    double worth = 0;
    for (const auto& [index, ofOneLevel] : worths)
        worth += ofOneLevel * chart.Level(StarDiskManager::StarItemDic().at(index));
    return worth;
}

void Upkeep::LightTheBestStars(int fighters, bool pays)
{
    const auto worths = WorthOfStars();
    StarDiskDraft chart;
    Extend(chart, fighters, worths);

    StarDiskDraft anew;
    anew.Reset();
    for (const StarDiskIndex row : rowsOfPlaces)
        for (const StarDiskItem& star = StarDiskManager::StarItemDic().at(row);
             anew.Level(star) < chart.Level(star);)
            anew.Raise(star);
    Extend(anew, fighters, worths);
    const int price = anew.GetGoldCost();
    if (price <= (pays ? GameParty::Gold() : 0) &&
        WorthOf(anew, worths) > WorthOf(chart, worths) + worthOfSilver * price)
        chart = anew;
    if (chart.CheckNeedSave())
        chart.Save();
}
