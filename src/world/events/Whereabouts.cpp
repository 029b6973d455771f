#include "world/events/Whereabouts.h"

#include "config/names/CityIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/ItemIndex.h"
#include "config/registries/CityConfig.h"
#include "config/registries/DungeonName.h"
#include "config/registries/EnemyConfig.h"
#include "config/registries/ItemConfig.h"
#include "content/EnemyGroup.h"
#include "content/ItemData.h"
#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"
#include "state/GamePartyData.h"
#include "state/PartyPlace.h"
#include "state/PartyRecord.h"
#include "world/Land.h"
#include "world/events/AreaEvents.h"

#include <algorithm>
#include <functional>
#include <map>

namespace
{

// How much of something there is at a time round each place.
using Amounts = std::map<CityIndex, float>;

struct Nearest
{
    CityIndex place = CityIndex::Null;
    int steps = 0;
};

// For each tile of the land, the nearest place on foot; Null for tiles that can't be reached so.
const std::vector<Nearest>& NearestPlaces()
{
    static const auto nearest = []
    {
        const Land& land = Land::Get();
        std::vector<Nearest> tiles(land.Count());
        std::vector<GridPos> reached;
        const auto reach = [&](GridPos pos, Nearest now)
        {
            if (!land.Holds(pos) || tiles[land.Number(pos)].place != CityIndex::Null)
                return;
            tiles[land.Number(pos)] = now;
            if (land.CanStand(pos, false))
                reached.push_back(pos);
        };
        for (const Land::Place& place : land.places)
            reach(place.pos, {place.index});
        for (std::size_t i = 0; i < reached.size(); ++i)
        {
            const GridPos from = reached[i];
            const auto [place, steps] = tiles[land.Number(from)];
            for (const GridPos step : {GridPos{0, -1}, {1, 0}, {-1, 0}, {0, 1}})
                reach(from + step, {place, steps + 1});
        }
        return tiles;
    }();
    return nearest;
}

Nearest NearestTo(GridPos pos)
{
    return NearestPlaces()[Land::Get().Number(Land::Get().Within(pos))];
}

// How many events an area keeps alive within an easy walk of each place.
Amounts EventsOf(const Land::Area& area)
{
    constexpr int easyWalk = 40;
    const float events = static_cast<float>(area.minEventCount + area.maxEventCount) / 2;
    const stage::Rect& rect = area.rect;
    Amounts amounts;
    for (int x = Round(rect.x); x < Round(rect.x + rect.width); ++x)
        for (int y = Round(rect.y); y < Round(rect.y + rect.height); ++y)
            if (const auto [place, steps] = NearestTo({x, y}); place != CityIndex::Null && steps <= easyWalk)
                amounts[place] += events / (rect.width * rect.height);
    return amounts;
}

// What one event brings on average.
std::map<ItemIndex, float> YieldOf(GameEventType event)
{
    std::map<ItemIndex, float> items;
    if (const auto find = Parse<ItemIndex>(NameOf(event)))
        items[*find] = 1;
    const std::span<const EnemyGroup> lineUps = EnemyGroup::GetEnemyGroups(event);
    for (const EnemyGroup& lineUp : lineUps)
        for (const EnemyIndex enemy : lineUp.indexList)
            for (const EnemyDropItem& drop : EnemyConfig::GetEnemyData(enemy).GetDorpItems())
                for (const EnemyDropEntry& entry : drop.dropEntries)
                    items[entry.itemIndex] += drop.probability / static_cast<float>(lineUps.size());
    return items;
}

const std::map<ItemIndex, Amounts>& Harvest()
{
    static const auto harvest = []
    {
        std::map<GameEventType, Amounts> events;
        for (const Land::Area& area : Land::Get().areas)
            if (!area.special)
                for (const auto& [place, count] : EventsOf(area))
                    for (const auto& [event, share] : AreaEvents::Shares(area.type))
                        events[event][place] += share * count;
        std::map<ItemIndex, Amounts> items;
        for (const auto& [event, amounts] : events)
            for (const auto& [item, count] : YieldOf(event))
                for (const auto& [place, amount] : amounts)
                    items[item][place] += count * amount;
        for (const Land::Fixed& fixed : Land::Get().fixedEvents)
            if (const auto crop = Parse<ItemIndex>(NameOf(fixed.index)))
                ++items[*crop][NearestTo(fixed.pos).place];
        return items;
    }();
    return harvest;
}

// Keeps the towns where the party has been, since the way there is open; or all, if it has been to none.
void KeepKnown(std::vector<CityIndex>& towns)
{
    const auto isKnown = [](CityIndex town)
    {
        return std::ranges::count(GameParty::ExploredCity(), town) > 0;
    };
    if (std::ranges::any_of(towns, isKnown))
        std::erase_if(towns, std::not_fn(isKnown));
}

// The town nearest to the party; Null if there are none.
CityIndex NearestOf(const std::vector<CityIndex>& towns)
{
    const auto nearest = std::ranges::min_element(
        towns, {}, [](CityIndex town)
        { return CommonTools::GetDistance(*CityConfig::GetCityPos(town), GameParty::Pos()); });
    return nearest == towns.end() ? CityIndex::Null : *nearest;
}

// The nearest town whose shops have it now. Leaves out regions beyond those that the party has reached.
CityIndex WhoSells(ItemIndex item)
{
    int reached = 1;
    for (const CityIndex place : GameParty::ExploredCity())
        reached = std::max(reached, CityConfig::GetCityLevel(place));
    const GamePartyData& party = *GameParty::partyData;
    std::vector<CityIndex> towns;
    for (const auto* shops :
         {&party.shopItemDicGrocery, &party.shopItemDicChemists, &party.shopItemDicTavern})
        for (const auto& [city, stock] : *shops)
            if (CityConfig::GetCityPos(city) && CityConfig::GetCityLevel(city) <= reached &&
                std::ranges::count(stock, item, &GameItem::itemIndex) > 0)
                towns.push_back(city);
    KeepKnown(towns);
    return NearestOf(towns);
}

// False while the story hides the dungeon's name, which then isn't on the land either.
bool IsNamed(SecretPlaceIndex dungeon)
{
    return std::ranges::none_of(Land::Get().entrances, [=](const Land::Entrance& entrance)
                                { return entrance.index == dungeon && !entrance.plaque.Holds(); });
}

// For places that can't be reached on foot: the nearest town where the party has been, to sail from; Null if
// none is near.
CityIndex ShoreBefore(GridPos pos)
{
    int way = 60;
    CityIndex shore = CityIndex::Null;
    for (const CityIndex town : GameParty::ExploredCity())
        if (const auto at = CityConfig::GetCityPos(town); at && CommonTools::GetDistance(*at, pos) < way)
        {
            way = CommonTools::GetDistance(*at, pos);
            shore = town;
        }
    return shore;
}

CityIndex NearestTo(SecretPlaceIndex dungeon)
{
    const auto pos = Land::Get().PosOf(dungeon);
    if (!pos)
        return CityIndex::Null;
    const CityIndex place = NearestTo(*pos).place;
    return place == CityIndex::Null ? ShoreBefore(*pos) : place;
}

} // namespace

CityIndex Whereabouts::Around(ItemIndex item)
{
    constexpr float plenty = 2;
    const auto found = Harvest().find(item);
    if (found == Harvest().end())
        return CityIndex::Null;
    const Amounts& amounts = found->second;
    std::vector<CityIndex> towns;
    for (const auto& [town, amount] : amounts)
        if (amount >= plenty && CityConfig::GetCityPos(town))
            towns.push_back(town);
    KeepKnown(towns);
    // Passes over a nearer town if another has more than three times as much.
    float most = 0;
    for (const CityIndex town : towns)
        most = std::max(most, amounts.at(town));
    std::erase_if(towns, [&](CityIndex town) { return amounts.at(town) < most / 3; });
    return NearestOf(towns);
}

std::string Whereabouts::Tell(ItemIndex item)
{
    const ItemData& kind = *ItemConfig::GetItemData(item);
    CityIndex last = Around(item);
    std::string text = last == CityIndex::Null ? "" : CityConfig::GetCityName(last) + "外";
    for (const SecretPlaceIndex dungeon : kind.producerList)
    {
        if (!IsNamed(dungeon))
            continue;
        const CityIndex place = NearestTo(dungeon);
        if (!text.empty())
            text += "、";
        if (place != CityIndex::Null && place != last)
            text += CityConfig::GetCityName(place) + "外的";
        text += DungeonName(dungeon);
        last = place;
    }
    if (text.empty() && !kind.producerList.empty())
        text = CityConfig::GetCityName(NearestTo(kind.producerList.front())) + "外";
    if (!text.empty())
        return text;
    const CityIndex town = WhoSells(item);
    return town == CityIndex::Null ? kind.producerString : CityConfig::GetCityName(town) + "有卖";
}
