#include "tasks/Errands.h"

#include "Random.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ErrandKind.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/registries/CharacterConfig.h"
#include "content/EnemyData.h"
#include "content/EnemyGroup.h"
#include "foundation/ExpandMethod.h"
#include "foundation/RandomSelectManager.h"
#include "state/PartyBag.h"
#include "state/PartyTasks.h"
#include "story/Deeds.h"
#include "story/Extras.h"
#include "story/Wording.h"
#include "tasks/Bounties.h"
#include "tasks/EquipmentOrder.h"
#include "tasks/Errand.h"
#include "tasks/TaskRewards.h"

using namespace Story;

// Some errands end in a way of their own.
using Ending = Script(GameTaskPtr task);
#define X(errand, ending) Ending ending;
#include "tasks/Endings.inc"
#undef X

static Ending* EndingOf(GameTaskIndex taskIndex)
{
    switch (taskIndex)
    {
#define X(errand, ending)                                                                                    \
    case GameTaskIndex::errand:                                                                              \
        return ending;
#include "tasks/Endings.inc"
#undef X
    default:
        return nullptr;
    }
}

static bool StartsWithGoods(const Errand& errand)
{
    return errand.kind == ErrandKind::delivery || errand.kind == ErrandKind::freight;
}

GameTaskPtr Errands::NewOffer(CharacterIndex client)
{
    std::vector<RandomSelectItem<GameTaskIndex>> candidates;
    for (const Errand* errand : Errand::Of(client))
    {
        if (errand->surely && errand->surely->Holds())
            return MakeTask(errand->taskIndex);
        if (errand->when.Holds())
            candidates.emplace_back(errand->taskIndex, errand->weight);
    }
    constexpr int chance = 25;
    if (candidates.empty() || stage::Random::Int(100) >= chance)
        return nullptr;
    return MakeTask(RandomSelectManager::GetRandomItem(candidates));
}

static void Draw(GameTask& task, const Errand& errand)
{
    const std::size_t drawn = RandomSelectManager::GetRandomIndex(errand.wants).value_or(0);
    const Errand::Choice& choice = errand.wants[drawn];
    task.subType = errand.kind == ErrandKind::order ? choice.number : static_cast<int>(drawn);
    if (errand.kind == ErrandKind::hunt)
        task.eventType = GameEventType{choice.number};
    task.taskItems = MakeItemList(choice.items);
}

static int DifficultyOf(const GameTask& task, const Errand& errand)
{
    switch (errand.kind)
    {
    case ErrandKind::collection:
    case ErrandKind::wish:
        return GameTask::GetTaskDifficulty(task.taskItems);
    case ErrandKind::order:
        return EquipmentOrder(task.subType).difficulty;
    case ErrandKind::hunt:
        return task.subType;
    default:
        return 0;
    }
}

// The way back to the client. Only what was fetched still has to be handed in.
static void TurnBack(GameTask& task, const Errand& errand)
{
    if (errand.kind != ErrandKind::fetch)
        task.taskItems.clear();
    task.gameEvent = nullptr;
    task.eventType = GameEventType::Null;
    task.canTrack = false;
}

void Errands::FillIn(GameTask& task)
{
    task.client = Errand::ClientOf(task.taskIndex);
    task.cityIndex = Errand::CityOf(task.client);
    task.showRewards = false;
    const Errand* errand = Errand::Of(task.taskIndex);
    if (!errand)
        return;
    task.stepCount = errand->back.empty() ? 1 : 2;
    if (!task.initComplete)
        Draw(task, *errand);
    const bool isBack = task.stepIndex > 0 && task.stepCount > 1;
    if (isBack)
        TurnBack(task, *errand);
    task.difficulty = DifficultyOf(task, *errand);
    if (!task.initComplete && errand->kind != ErrandKind::wish)
        task.rewards = TaskRewards::OfErrand(task);

    task.title = errand->Worded(errand->title, task);
    task.discription = errand->Worded(isBack ? errand->back : errand->text, task);
    task.eventCharacter = EventCharacter{isBack ? errand->client : errand->RecipientOf(task), task.title};
    // The first step of a hunt ends with the fight on the map, not with a person.
    if (errand->kind == ErrandKind::hunt && !isBack)
        task.eventCharacter.reset();
}

// Who speaks a line. Removes the "hero: " or "to: " before it.
static CharacterIndex SpeakerOf(std::string_view& line, const Errand& errand, const GameTask& task)
{
    for (const std::string_view mark : {"hero: ", "to: "})
        if (line.starts_with(mark))
        {
            line.remove_prefix(mark.size());
            return mark == "to: " ? errand.RecipientOf(task) : CharacterIndex::zud;
        }
    return errand.client;
}

static Script Speak(std::string lines, GameTaskPtr task)
{
    const Errand& errand = *Errand::Of(task->taskIndex);
    std::optional<Reply<bool>> last;
    for (std::string_view line : LinesOf(lines))
    {
        const CharacterIndex speaker = SpeakerOf(line, errand, *task);
        last = Say(speaker, errand.Worded(line, *task));
    }
    if (last)
        co_await *last;
}

// Shows only the first of the goods changing hands.
static void PassOn(const GameItemList& goods, CharacterIndex giver, CharacterIndex taker)
{
    if (!goods.empty())
        ShowHandOver(giver, taker, goods.front()->itemIndex);
}

// Gives the party copies, so that the bag shares no piece with the task.
static Script GiveGoods(CharacterIndex giver, GameTaskPtr task)
{
    constexpr float passes = 0.9f; // seconds
    GameItemList goods;
    for (const GameItemPtr& item : task->taskItems)
        goods.push_back(MakeItem(item->itemIndex, item->count));
    GameParty::GainItemList(goods);
    PassOn(goods, giver, CharacterIndex::zud);
    co_await Wait(passes);
    co_await Show({.title = "获得了", .gameRewards = GameRewards{.items = task->taskItems}});
}

Script Errands::Offer(GameTaskPtr task)
{
    const Errand* errand = Errand::Of(task->taskIndex);
    if (!errand)
        co_return;
    co_await Speak(errand->offer, task);
    if (co_await Choose("愿意帮忙", "拒绝") != 0)
    {
        co_await Speak(std::string(ExpandMethod::RandomValue(LinesOf(errand->refuse))), task);
        co_return;
    }
    co_await Speak(errand->accept, task);
    CharacterConfig::GetGameCharacter(task->client)->randomTask = nullptr;
    if (GameParty::AcceptTask(task) && StartsWithGoods(*errand))
        co_await GiveGoods(task->client, task);
}

static ScriptOf<bool> ChoosePresent(GameTaskPtr task, ItemType type, GameItemPtr given)
{
    if (!given)
    {
        const GameItemList picked = co_await Pick(GameParty::GetItemListWithType(type));
        if (picked.empty())
            co_return false;
        given = picked.front();
    }
    task->taskItems = {MakeItem(given->itemIndex)};
    Errands::FillIn(*task);
    task->rewards = TaskRewards::OfErrand(*task);
    co_return true;
}

// Among the pieces that fit. What is chosen becomes the task's items.
static ScriptOf<bool> ChooseEquipment(GameTaskPtr task)
{
    const EquipmentOrder order(task->subType);
    GameItemList pieces = GameParty::GetItemListWithType(order.types, order.level, order.grade);
    std::erase_if(pieces,
                  [](const GameItemPtr& piece) { return !piece->itemData->salability || piece->IsMyth(); });
    const GameItemList picked = co_await Pick(std::move(pieces), order.count);
    const bool isRight = std::ssize(picked) == order.count;
    if (isRight)
        task->taskItems = picked;
    else if (!picked.empty())
        co_await Say(CharacterIndex::zud, "提交的物品数目不对……");
    co_return isRight;
}

bool Errands::Wants(const GameTask& task, const GameItem& thing)
{
    const Errand* errand = Errand::Of(task.taskIndex);
    if (errand && errand->kind == ErrandKind::wish)
        return ItemType{errand->ChoiceOf(task).number} == thing.itemType();
    return std::ranges::any_of(task.taskItems,
                               [&](const GameItemPtr& item) { return item->itemIndex == thing.itemIndex; });
}

ScriptOf<bool> Errands::ChooseItems(GameTaskPtr task, GameItemPtr given)
{
    const Errand* errand = Errand::Of(task->taskIndex);
    if (errand && errand->kind == ErrandKind::wish)
        co_return co_await ChoosePresent(task, ItemType{errand->ChoiceOf(*task).number}, given);
    const bool isOrder = errand ? errand->kind == ErrandKind::order
                                : Bounties::KindOf(task->taskIndex) == Bounties::Kind::Equipment;
    co_return !isOrder || co_await ChooseEquipment(task);
}

// Roped, behind the party.
static void LeadTheCaught(GameEventType outlaws)
{
    const EnemyData& leader = *EnemyGroup::GetEnemyGroup(outlaws, 0).LeaderEnemy();
    const Extras caught{.figures = {leader.look}, .armed = false};
    Stand(HeroAndCompanion());
    caught.Stand(-1250);
    caught.Wear("被缚");
}

Script Errands::Finish(GameTaskPtr task)
{
    const Errand* errand = Errand::Of(task->taskIndex);
    const bool isFirstOfTwo = task->stepIndex == 0 && task->stepCount > 1;
    const bool fetches = errand && errand->kind == ErrandKind::fetch && isFirstOfTwo;
    if (const auto& met = task->eventCharacter; met && !fetches)
        PassOn(task->taskItems, CharacterIndex::zud, met->character);
    if (Ending* ending = EndingOf(task->taskIndex))
    {
        co_await ending(task);
        co_return;
    }
    if (errand)
    {
        const bool isAbroad = isFirstOfTwo || errand->kind == ErrandKind::delivery;
        if (errand->kind == ErrandKind::hunt)
            LeadTheCaught(GameEventType{errand->ChoiceOf(*task).number});
        co_await Speak(isAbroad ? errand->there : errand->thanks, task);
        if (fetches)
            co_await GiveGoods(errand->RecipientOf(*task), task);
    }
    co_await GameTask::StepIndexIncrease(task);
}

void Errands::WinFavor(const GameTask& task)
{
    constexpr std::array<std::pair<int, int>, 3> favor{{{8, 13}, {12, 18}, {18, 26}}};
    const auto& [least, bound] = favor[static_cast<std::size_t>(std::clamp(task.difficulty, 0, 2))];
    if (GameCharacter* client = CharacterConfig::GetGameCharacter(task.client))
        client->ChangeFavorability(stage::Random::Int(least, bound));
}

void Errands::TakeBack(const GameTask& task)
{
    const Errand* errand = Errand::Of(task.taskIndex);
    const bool isCarried =
        errand && (StartsWithGoods(*errand) || (errand->kind == ErrandKind::fetch && task.stepIndex > 0));
    if (isCarried)
        GameParty::LoseItemList(task.taskItems);
}
