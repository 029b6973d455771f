// What people and boards ask for again and again. It comes by chance, so he waits for what suits him.

#include "tale/OddJobs.h"

#include "TextBlock.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/ErrandKind.h"
#include "config/names/GameTaskIndex.h"
#include "config/registries/CharacterConfig.h"
#include "npc/CharacterData.h"
#include "state/PartyBag.h"
#include "state/PartyPlace.h"
#include "state/PartyTasks.h"
#include "tale/Player.h"
#include "tale/Shopping.h"
#include "tasks/Bounties.h"
#include "tasks/EquipmentOrder.h"
#include "tasks/Errand.h"
#include "tasks/RewardTaskMgr.h"

std::string TitleOf(const GameTask& task)
{
    stage::TextBlock title;
    title.SetText(task.title);
    return title.Plain();
}

bool IsAtHome(CharacterIndex who)
{
    const bool hasLeft = who == CharacterIndex::汪夫人 || who == CharacterIndex::薛万财;
    return !hasLeft && std::ranges::count(GameParty::ExploredCity(), Errand::CityOf(who)) > 0;
}

namespace
{

// The rarest errand comes once in fifty days.
constexpr int longestWait = 1000;

void GoToTheGoal(Player& you, const GameTaskPtr& task)
{
    if (!you.GoToNearest([&](const GameEvent& event) { return &event == task->gameEvent.get(); }))
        throw Stuck("no way leads to " + TitleOf(*task));
}

void ExpectDone(const GameTask& task)
{
    if (!task.complete)
        throw Stuck(TitleOf(task) + " isn't done");
}

// Does whatever there is to find of these kinds, and lets so many days pass before he looks again.
template <class Kind>
void DoOneOfEach(Player& you, std::set<Kind> kinds, int days, GameTaskPtr (*find)(Kind),
                 void (*run)(Player&, GameTaskPtr))
{
    for (int waited = 0;; waited += days)
    {
        for (const Kind kind : std::set(kinds))
            if (const GameTaskPtr task = find(kind))
            {
                run(you, task);
                ExpectDone(*task);
                kinds.erase(kind);
            }
        if (kinds.empty())
            return;
        if (waited > longestWait)
            throw Stuck("nobody asks for kind " + std::to_string(static_cast<int>(*kinds.begin())));
        you.PassDays(days);
    }
}

// Errands

const Errand& ErrandOf(const GameTask& task)
{
    return *Errand::Of(task.taskIndex);
}

// Something of the wished-for sort that a shop has.
std::optional<ItemIndex> PresentFor(const GameTask& task)
{
    const ItemType sort{ErrandOf(task).ChoiceOf(task).number};
    for (const ItemIndex item : Members<ItemIndex>())
        if (WhoSells(item) && MakeItem(item)->itemType() == sort)
            return item;
    return std::nullopt;
}

bool Suits(const GameTask& task)
{
    const Errand& errand = ErrandOf(task);
    if (!IsAtHome(task.client) || !IsAtHome(errand.RecipientOf(task)))
        return false;
    switch (errand.kind)
    {
    case ErrandKind::collection:
        return std::ranges::all_of(task.taskItems, [](const GameItemPtr& item)
                                   { return WhoSells(item->itemIndex).has_value(); });
    case ErrandKind::delivery:
        return task.taskIndex == GameTaskIndex::严世豪_送礼物;
    case ErrandKind::order:
        return PieceFor(task) != nullptr;
    case ErrandKind::wish:
        return PresentFor(task).has_value();
    default:
        return true;
    }
}

GameTaskPtr FindErrand(ErrandKind kind)
{
    for (const auto& [who, person] : CharacterConfig::GetInstance().characterDic)
        if (const GameTaskPtr& offer = person->randomTask;
            offer && ErrandOf(*offer).kind == kind && Suits(*offer))
            return offer;
    return nullptr;
}

void FetchWhatIsWanted(Player& you, const GameTaskPtr& task)
{
    switch (ErrandOf(*task).kind)
    {
    case ErrandKind::collection:
        for (const GameItemPtr& item : task->taskItems)
            Provide(you, item->itemIndex, item->count);
        break;
    case ErrandKind::order:
        you.picks = {PieceFor(*task)->itemIndex};
        break;
    case ErrandKind::wish:
        Provide(you, *PresentFor(*task), 1);
        you.picks = {*PresentFor(*task)};
        break;
    case ErrandKind::hunt:
        GoToTheGoal(you, task);
        break;
    default:
        break;
    }
}

void RunErrand(Player& you, GameTaskPtr task)
{
    Visit(you, task->cityIndex);
    you.Approach(task->client, {TitleOf(*task), "愿意帮忙"});
    FetchWhatIsWanted(you, task);
    for (int step = task->stepIndex; step < task->stepCount; ++step)
    {
        const CharacterIndex waiting = task->eventCharacter.value().character;
        Visit(you, Errand::CityOf(waiting));
        you.Approach(waiting, {TitleOf(*task)});
    }
}

// Bounties

using Notice = Bounties::Kind;

bool Suits(const GameTask& task, Notice kind)
{
    if (Bounties::KindOf(task.taskIndex) != kind)
        return false;
    return kind == Notice::Equipment ? PieceFor(task) != nullptr : GameParty::IsItemEnough(task.taskItems);
}

GameTaskPtr FindBounty(Notice kind)
{
    for (const CityIndex city : GameParty::ExploredCity())
        for (const GameTaskPtr& notice : RewardTaskMgr::GetCityRewardTasks(city))
            if (Suits(*notice, kind))
                return notice;
    return nullptr;
}

void TakeNotice(Player& you, const GameTaskPtr& task)
{
    Visit(you, task->cityIndex);
    const GameTaskList board = RewardTaskMgr::GetCityRewardTasks(task->cityIndex);
    const auto place = static_cast<std::size_t>(std::ranges::find(board, task) - board.begin());
    you.hand.Click("悬赏榜");
    you.hand.Click(*Hand::Buttons(you.hand.Find("榜")).at(place));
    you.hand.Click("领取");
    you.hand.Click("关闭");
    you.PlayOn();
}

void HandInByTheLog(Player& you, const GameTask& task)
{
    if (Bounties::KindOf(task.taskIndex) == Notice::Equipment)
        you.picks = {PieceFor(task)->itemIndex};
    you.hand.Click("任务");
    you.hand.ClickSaying("列表", TitleOf(task));
    you.hand.Click("提交");
    you.PlayOn();
    you.hand.Click("关闭");
    you.PlayOn();
}

void EarnBounty(Player& you, GameTaskPtr task)
{
    TakeNotice(you, task);
    task->gameEvent ? GoToTheGoal(you, task) : HandInByTheLog(you, *task);
}

} // namespace

GameItemPtr PieceFor(const GameTask& task)
{
    const EquipmentOrder order(task.subType);
    GameItemList pieces = GameParty::GetItemListWithType(order.types, order.level, order.grade);
    std::erase_if(pieces, // nobody takes these
                  [](const GameItemPtr& piece) { return !piece->itemData->salability || piece->IsMyth(); });
    return order.count == 1 && !pieces.empty() ? pieces.front() : nullptr;
}

void RunErrands(Player& you)
{
    constexpr int shortestOffer = 2; // days
    const auto kinds = Members<ErrandKind>();
    DoOneOfEach(you, std::set<ErrandKind>(kinds.begin(), kinds.end()), shortestOffer, FindErrand, RunErrand);
    you.Expect("task(落花有意流水无情)");
    Visit(you, CityIndex::永安城);
    you.TalkTo(CharacterIndex::严世豪);
}

void EarnBounties(Player& you)
{
    using enum Bounties::Kind;
    constexpr int untilNewNotices = 5; // days
    DoOneOfEach(you, {Minions, Elites, Leader, Equipment, Materials1}, untilNewNotices, FindBounty,
                EarnBounty);
}

void DigUpTreasures(Player& you)
{
    for (const GameTaskPtr& map : GameParty::GetAcceptTasks(GameTaskIndex::藏宝图任务))
    {
        GoToTheGoal(you, map);
        ExpectDone(*map);
    }
}
