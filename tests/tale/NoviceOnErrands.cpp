// What the novice does for boards and people. They pay for what he has gathered, so he keeps enough of it.

#include "battle/Upkeep.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ErrandKind.h"
#include "config/names/GameEventType.h"
#include "config/registries/CharacterConfig.h"
#include "config/registries/CityConfig.h"
#include "foundation/CommonTools.h"
#include "npc/GameCharacter.h"
#include "state/GameParty.h"
#include "story/CityPeople.h"
#include "tale/BareNames.h"
#include "tale/Foes.h"
#include "tale/Novice.h"
#include "tale/OddJobs.h"
#include "tale/Shopping.h"
#include "tasks/Bounties.h"
#include "tasks/Errand.h"
#include "tasks/RewardTaskMgr.h"
#include "world/events/GameEventManager.h"
#include "world/events/Whereabouts.h"

using namespace bare;

namespace
{

// What the story has asked for is kept for it.
bool IsToSpare(const GameItemList& materials)
{
    GameRewards kept{.items = materials};
    for (const GameTaskPtr& task : GameParty::GetMainTasks(false))
        kept = kept + GameRewards{.items = task->taskItems};
    return GameParty::IsItemEnough(kept.items);
}

// Of the rarer kinds nobody asks for as many.
int MostWanted(const GameItem& item)
{
    constexpr std::array most{50, 25, 5};
    return item.CanAsGift() || item.itemType() == ItemType::消耗品
               ? 20
               : most.at(std::clamp(item.grade(), 1, 3) - 1);
}

// What this street would take for the things that the bag lacks; nothing if it hasn't got them.
std::optional<int> PriceOfMissing(const GameItemList& items)
{
    int price = 0;
    for (const GameItemPtr& item : items)
        if (const int missing = item->count - GameParty::GetCountOfItem(item->itemIndex); missing > 0)
        {
            if (!Sells(GameParty::CityIndex(), item->itemIndex, missing))
                return std::nullopt;
            price += missing * PriceHere(item->itemIndex);
        }
    return price;
}

int Period()
{
    return GameParty::Time() / GameParty::stepPerDay / GameParty::rewardTaskRefreshInterval;
}

GameItemPtr PresentOf(ItemType sort)
{
    const GameItemList presents = GameParty::GetItemListWithType(sort);
    return presents.empty() ? nullptr : presents.front();
}

bool IsWithinReach(CharacterIndex who)
{
    constexpr int forTheWay = 3; // charms
    const CityIndex home = Errand::CityOf(who);
    return home == GameParty::CityIndex() ||
           (IsAtHome(who) && GameParty::GetCountOfItem(传送符) >= forTheWay);
}

} // namespace

// To the towns of this land whose boards have new notices, also to those that he hasn't seen yet.
void Novice::MakeTheRounds()
{
    constexpr int forTheWay = 2;
    const int level = CityConfig::GetCityLevel(Market());
    for (const CityIndex town : Members<CityIndex>())
    {
        if (CityConfig::GetCityLevel(town) != level || calledAt[town] >= Period() ||
            RewardTaskMgr::GetCityRewardTasks(town).empty())
            continue;
        if (std::ranges::count(GameParty::ExploredCity(), town) == 0)
            Attempt([&] { Discover(town); });
        else if (GameParty::GetCountOfItem(传送符) >= forTheWay)
            Attempt([&] { CallAt(town); });
    }
    if (SeeksFoes() && GameParty::GetCountOfItem(传送符) >= forTheWay)
        Attempt([this] { GoWhereFoesSuitHim(); });
}

// After his round of the towns: to the one whose foes around bring the most experience.
void Novice::GoWhereFoesSuitHim()
{
    const int level = CityConfig::GetCityLevel(Market());
    std::map<double, CityIndex> byLessons;
    for (const CityIndex town : GameParty::ExploredCity())
        if (CityConfig::GetCityLevel(town) == level && !RewardTaskMgr::GetCityRewardTasks(town).empty())
            byLessons[LessonsAround(*CityConfig::GetCityPos(town))] = town;
    if (!byLessons.empty() && byLessons.rbegin()->second != Market())
        you.TravelTo(byLessons.rbegin()->second);
}

// To the town near which, as a task's card says, he finds the thing that he lacks.
void Novice::GoWhereTheCardSends()
{
    const CityIndex town = Whereabouts::Around(you.seeks);
    if (std::ranges::count(GameParty::ExploredCity(), town) == 0)
        return;
    if (GameParty::GetCountOfItem(传送符) > 0)
        you.TravelTo(town);
    else
        you.GoTo(town);
}

// The experience to be had from nearby foes whom he dares to fight and who aren't beneath him.
double Novice::LessonsAround(GridPos home) const
{
    constexpr int near = 50;
    double lessons = 0;
    for (const GameEventPtr& event : GameEventManager::GetGameEvents())
        if (GameEvent::KindOf(event->eventType) == GameEvent::Kind::Foes && event->isActive() &&
            CommonTools::GetDistance(event->pos, home) < near && Dares(event->eventType, event->subType) &&
            !IsBeneathHim(event->eventType, event->subType))
            lessons += Assess(event->eventType, event->subType).exp;
    return lessons;
}

void Novice::CallAt(CityIndex town)
{
    constexpr int forTheRound = 6; // charms
    you.TravelTo(town);
    DoBusiness();
    if (const int lacking = forTheRound - GameParty::GetCountOfItem(传送符); lacking > 0)
        Buy(传送符, lacking);
}

// Not if the story bars the way.
void Novice::Discover(CityIndex town)
{
    if (GoToNearest({*CityConfig::GetCityPos(town)}) && GameParty::CityIndex() == town)
        DoBusiness();
}

// Things that can be gathered everywhere pile up, so he sells what nobody will ask for.
void Novice::SellSurplus()
{
    GameItemList surplus = GameParty::ItemList();
    std::erase_if(surplus,
                  [](const GameItemPtr& item)
                  {
                      const bool isGathered = item->itemIndex >= 野猪肉 || item->itemIndex == 魔化之源;
                      return item->count <= MostWanted(*item) || !item->itemData->salability ||
                             !(isGathered || item->CanAsGift() || item->itemType() == ItemType::消耗品);
                  });
    for (const int kept : {5, 20, 25, 50})
    {
        GameItemList alike = surplus;
        std::erase_if(alike, [kept](const GameItemPtr& item) { return MostWanted(*item) != kept; });
        if (!alike.empty())
            you.Sell(alike, kept);
    }
}

// The hunts that he dares, and the orders that the bag can fill.
void Novice::TakeBounties()
{
    calledAt[GameParty::CityIndex()] = Period();
    for (const GameTaskPtr& notice : RewardTaskMgr::GetCityRewardTasks(GameParty::CityIndex()))
    {
        const GameItemPtr piece =
            Bounties::KindOf(notice->taskIndex) == Bounties::Kind::Equipment ? PieceFor(*notice) : nullptr;
        const bool delivers = piece || (!notice->taskItems.empty() && IsToSpare(notice->taskItems));
        const bool hunts = notice->eventType != GameEventType::Null && Dares(notice->eventType) &&
                           (habits.plans || !IsBeneathHim(notice->eventType));
        if ((delivers || hunts) && RewardTaskMgr::Accept(GameParty::CityIndex(), notice) && delivers)
        {
            if (piece)
                you.picks = {piece->itemIndex};
            GameTask::ProcessTask(notice).Start();
            you.PlayOn();
        }
    }
}

// Whatever the people of this street want, if he has it, can buy it here or knows the way.
void Novice::RunErrands()
{
    for (const GameCharacter* client : PeoplePresent())
        if (const GameTaskPtr errand = client->randomTask;
            errand && Errand::Of(errand->taskIndex) && CanRun(*errand))
            RunErrand(errand);
}

bool Novice::CanRun(const GameTask& task) const
{
    const Errand& errand = *Errand::Of(task.taskIndex);
    switch (errand.kind)
    {
    case ErrandKind::collection:
    {
        const std::optional<int> price = PriceOfMissing(task.taskItems);
        return price && *price <= std::min(task.rewards->gold, GameParty::Gold()) &&
               (*price > 0 || IsToSpare(task.taskItems));
    }
    case ErrandKind::order:
        return PieceFor(task) != nullptr;
    case ErrandKind::wish:
        return PresentOf(ItemType{errand.ChoiceOf(task).number}) != nullptr;
    case ErrandKind::hunt:
        return Dares(task.eventType);
    default:
        return IsWithinReach(errand.RecipientOf(task));
    }
}

void Novice::RunErrand(GameTaskPtr task)
{
    const Errand& errand = *Errand::Of(task->taskIndex);
    const CityIndex home = GameParty::CityIndex();
    if (errand.kind == ErrandKind::collection)
        for (const GameItemPtr& item : task->taskItems)
            if (const int missing = item->count - GameParty::GetCountOfItem(item->itemIndex); missing > 0)
                you.Buy(item->itemIndex, missing);
    you.Approach(task->client, {TitleOf(*task), "愿意帮忙"});
    if (errand.kind == ErrandKind::order)
        you.picks = {PieceFor(*task)->itemIndex};
    if (errand.kind == ErrandKind::wish)
        you.picks = {PresentOf(ItemType{errand.ChoiceOf(*task).number})->itemIndex};
    if (errand.kind == ErrandKind::hunt && !GoToNearest({task->gameEvent->pos}))
        GameParty::GiveUpRandomTask(task); // no open way leads to them
    for (int step = task->stepIndex; step < task->stepCount && task->eventCharacter; ++step)
    {
        const CharacterIndex waiting = task->eventCharacter.value().character;
        you.TravelTo(waiting == task->client ? home : Errand::CityOf(waiting)); // 薛万财 moves about
        // The war has driven them away.
        if (std::ranges::count(PeoplePresent(), CharacterConfig::GetGameCharacter(waiting)) == 0)
        {
            GameParty::GiveUpRandomTask(task);
            break;
        }
        you.Approach(waiting, {TitleOf(*task), "愿意帮忙"}); // who wants the same again asks first
    }
    you.TravelTo(home);
}
