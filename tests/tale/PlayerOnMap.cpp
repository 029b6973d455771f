// What the player does on the world map.

#include "config/names/ItemIndex.h"
#include "config/names/ShortcutType.h"
#include "config/names/SpecialEventIndex.h"
#include "config/registries/CityConfig.h"
#include "config/registries/EnemyConfig.h"
#include "config/registries/ItemConfig.h"
#include "content/EnemyData.h"
#include "content/EnemyGroup.h"
#include "state/PartyBag.h"
#include "state/PartyPlace.h"
#include "state/PartyTime.h"
#include "story/SpecialEvent.h"
#include "tale/Player.h"
#include "tale/Shopping.h"
#include "tale/Way.h"
#include "world/Land.h"
#include "world/screens/ActorController.h"
#include "world/screens/MiniMapCanvas.h"
#include "world/screens/MiniMapManager.h"

namespace
{

bool MayDrop(EnemyIndex enemy, ItemIndex item)
{
    for (const EnemyDropItem& drop : EnemyConfig::GetEnemyData(enemy).GetDorpItems())
        if (std::ranges::count(drop.dropEntries, item, &EnemyDropEntry::itemIndex) > 0)
            return true;
    return false;
}

bool IsRift(const GameEvent& event)
{
    return GameEvent::KindOf(event.eventType) == GameEvent::Kind::Rift;
}

bool MayYield(const GameEvent& event, ItemIndex item)
{
    if (GameEvent::KindOf(event.eventType) != GameEvent::Kind::Foes)
        return NameOf(event.eventType) == NameOf(item);
    return std::ranges::any_of(EnemyGroup::GetEnemyGroup(event.eventType, event.subType).indexList,
                               [item](EnemyIndex enemy) { return MayDrop(enemy, item); });
}

// Where the story has put it.
GridPos TileOf(SpecialEventIndex index)
{
    for (const auto& event : FixedEvent::All())
        if (const auto* special = dynamic_cast<SpecialEvent*>(event.get());
            special && special->index == index)
            return special->pos;
    throw Stuck("it isn't on the map");
}

// The nearest of the places that the party has seen.
std::optional<CityIndex> PlaceNear(GridPos tile)
{
    std::map<GridPos, CityIndex> places;
    std::set<GridPos> gates;
    for (const CityIndex place : GameParty::ExploredCity())
    {
        const GridPos gate = *CityConfig::GetCityPos(place);
        places[gate] = place;
        gates.insert(gate);
    }
    if (const auto known = places.find(tile); known != places.end())
        return known->second;
    const PathFindUtil::Route way = WayToNearest(gates, tile);
    return way.empty() ? std::nullopt : std::optional(places[way.back()]);
}

bool IsEmpty(GridPos tile)
{
    const FixedEvent* fixed = GameEventManager::GetFixedEvent(tile);
    return (!fixed || !fixed->isActive()) && GameEventManager::checkPassable(tile);
}

} // namespace

void Player::GoTo(CityIndex place, const Answers& answers)
{
    Do(Named("go to", place), answers,
       [&]
       {
           WalkTo(CityConfig::GetCityPos(place).value());
           if (std::ranges::count(GameParty::ExploredCity(), place) == 0)
               throw Stuck("he isn't let in");
       });
}

void Player::GoTo(SpecialEventIndex event, const Answers& answers)
{
    Do(Named("go to", event), answers,
       [&]
       {
           LeavePlace();
           WalkTo(TileOf(event));
       });
}

void Player::GoTo(MapFixedEventType chestOrFoe, const Answers& answers)
{
    std::set<GridPos> tiles;
    for (const Land::Fixed& fixed : Land::Get().fixedEvents)
        if (fixed.index == chestOrFoe)
            tiles.insert(fixed.pos);
    Do(Named("go to", chestOrFoe), answers,
       [&]
       {
           if (!WalkToNearest([&] { return tiles; }))
               throw Stuck("there is no way");
       });
}

void Player::GoTo(GridPos tile, const Answers& answers)
{
    const Step step(*this, "go to " + std::to_string(tile.x) + ", " + std::to_string(tile.y), answers);
    WalkTo(tile);
    step.Done();
}

void Player::GoToTheMark(const Answers& answers)
{
    const Step step(*this, "go to the mark on the map", answers);
    LeavePlace();
    Press(ShortcutType::Map);
    const auto* map = stage::Scenes::Root().FindBelow<MiniMapCanvas>();
    if (!map || !MiniMapManager::isActive())
        throw Stuck("the map doesn't open");
    const auto mark = std::ranges::find(map->Marks(), true, &MiniMapMark::taskFlag);
    if (mark == map->Marks().end())
        throw Stuck("the map marks nobody");
    const GridPos tile = mark->pos;
    Press(ShortcutType::Map);
    WalkTo(tile);
    step.Done();
}

bool Player::GoToNearest(const std::function<bool(const GameEvent&)>& wanted, const Answers& answers)
{
    const Step step(*this, "go to the nearest", answers);
    const auto tiles = [&]
    {
        std::set<GridPos> found;
        for (const GameEventPtr& event : GameEventManager::GetGameEvents())
            if (event->isActive() && wanted(*event))
                found.insert(event->pos);
        return found;
    };
    if (!WalkToNearest(tiles))
        return false;
    step.Done();
    return true;
}

void Player::Gather(ItemIndex item, int count)
{
    constexpr int mostTries = 300;
    const auto search = [&]
    {
        for (int tries = 0; GameParty::GetCountOfItem(item) < count; ++tries)
        {
            if (tries == mostTries)
                throw Stuck("the land yields too little");
            Seek(item, count);
        }
    };
    Do(Named("gather", item), {}, search);
}

void Player::Seek(ItemIndex item, int count)
{
    constexpr int untilMoreCome = 50;
    const auto offersIt = [&](const GameEvent& event)
    {
        return MayYield(event, item) && (!dares || dares(event));
    };
    if (GoToNearest(offersIt))
        return;
    if (const auto& dungeons = ItemConfig::GetItemData(item)->producerList; !dungeons.empty())
        GatherIn(dungeons.front(), item, count);
    else if (trains)
    {
        seeks = item;
        trains();
        seeks = none<ItemIndex>;
    }
    // New things mostly turn up in place of what was taken.
    else if (!GoToNearest([](const GameEvent& event) { return !event.gameTask && !IsRift(event); }))
        Pace(untilMoreCome);
}

void Player::PassDays(int days)
{
    const Step step(*this, "let " + std::to_string(days) + " days pass");
    Pace(days * GameParty::stepPerDay - GameParty::Time() % GameParty::stepPerDay);
}

// Walking

// From the nearest shop that has them, on foot.
void Player::FetchACharm()
{
    std::set<GridPos> gates;
    for (const CityIndex place : GameParty::ExploredCity())
        if (Sells(place, ItemIndex::传送符))
            gates.insert(*CityConfig::GetCityPos(place));
    if (!WalkToNearest([&gates] { return gates; }))
        throw Stuck("there is no way, and no charm to be had");
    Buy(ItemIndex::传送符);
}

// On foot, if there is a way. Else by a charm to the known place that is nearest to the goal, or, if there is
// none, through the passage below the mountains.
void Player::WalkTo(GridPos goal)
{
    const auto walk = [&]
    {
        return WalkToNearest([goal] { return std::set{goal}; });
    };
    if (walk())
        return;
    if (const std::optional<CityIndex> place = PlaceNear(goal))
    {
        if (GameParty::GetCountOfItem(ItemIndex::传送符) == 0)
            FetchACharm();
        TravelTo(*place);
    }
    else if (const GridPos passage = TileOf(SpecialEventIndex::西蜀密道入口); passage != goal)
        WalkTo(passage);
    if (!walk())
        throw Stuck("there is no way");
}

// False if there is no way. The goals are asked anew after whatever has held the party up.
bool Player::WalkToNearest(const std::function<std::set<GridPos>()>& goals)
{
    constexpr int mostStops = 100;
    for (int stops = 0; stops < mostStops; ++stops)
    {
        LeavePlace();
        if (goals().contains(GameParty::Pos()))
            StepAside();
        const PathFindUtil::Route route = WayToNearest(goals());
        if (route.empty())
            return false;
        const bool arrived = Follow(route);
        Settle();
        if (arrived)
            return true;
        if (StrayAside())
            stops = 0;
    }
    throw Stuck("something keeps turning the party back");
}

// True if the last step was taken, or tried against what bars it.
bool Player::Follow(const PathFindUtil::Route& route)
{
    for (const GridPos tile : route)
    {
        const GridPos from = GameParty::Pos();
        const bool isBarred = !GameEventManager::checkPassable(tile);
        // Something may have come into the way since it was chosen.
        if (!Walker::IsFree() || (isBarred && tile != route.front() && tile != route.back()))
            return false;
        walker.StepTo(tile);
        if (tile == route.back())
            return isBarred || GameParty::Pos() != from;
        if (GameParty::Pos() != tile || (strays && strays()))
            return false;
    }
    return false;
}

// On the map, goes to what `strays` offers. False if there is nothing.
bool Player::StrayAside()
{
    const auto goal = strays && GameParty::isInWorldScene() ? strays() : std::nullopt;
    if (!goal)
        return false;
    const auto straying = std::exchange(strays, {});
    WalkTo(*goal);
    strays = straying;
    return true;
}

// Onto an empty neighbour, or else against foes.
void Player::StepAside()
{
    std::vector<GridPos> tiles;
    for (const GridPos step : {GridPos{0, -1}, {1, 0}, {-1, 0}, {0, 1}})
        if (ActorController::Current()->GridCanMove(GameParty::Pos() + step))
            tiles.push_back(GameParty::Pos() + step);
    const auto empty = std::ranges::find_if(tiles, IsEmpty);
    walker.StepTo(empty == tiles.end() ? tiles.at(0) : *empty);
    if (!Walker::IsFree())
        Settle();
}

void Player::Pace(int steps)
{
    LeavePlace();
    const int until = GameParty::Time() + steps;
    waits = true;
    for (int tries = 0; GameParty::Time() < until; ++tries)
    {
        if (tries > 2 * steps)
            throw Stuck("time doesn't pass");
        const GridPos from = GameParty::Pos();
        StepAside();
        if (Walker::IsFree() && IsEmpty(from))
            walker.StepTo(from);
    }
    waits = false;
    Settle();
}
