#include "tasks/screens/TaskDetailView.h"

#include "Button.h"
#include "Figure.h"
#include "Label.h"
#include "Layout.h"
#include "Pointer.h"
#include "ScrollView.h"
#include "battle/Odds.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/registries/CityConfig.h"
#include "content/EnemyData.h"
#include "content/EnemyGroup.h"
#include "foundation/telling/EventDisplayView.h"
#include "npc/CharacterData.h"
#include "state/PartyTasks.h"
#include "tasks/Errand.h"
#include "ui/items/ItemNumCellView.h"
#include "ui/items/RewardItemView.h"
#include "world/events/Whereabouts.h"

using stage::Bind;
using stage::BindObject;

void TaskDetailView::OnMade()
{
    stage::OnClick(Owner(), "领取", [this] { Run(acceptCallback, currentTask); });
    stage::OnClick(Owner(), "放弃", [this] { Run(giveUpCallback, currentTask); });
    stage::OnClick(Owner(), "提交", [this] { Run(submitCallback, currentTask); });
}

// The foes of a task, if it has any: all possible line-ups as long as none has been drawn.
static std::span<const EnemyGroup> FoesOf(const GameTask& task)
{
    const GameEventType foes = task.gameEvent ? task.gameEvent->eventType : task.eventType;
    if (GameEvent::KindOf(foes) != GameEvent::Kind::Foes)
        return {};
    if (task.gameEvent)
        return {&EnemyGroup::GetEnemyGroup(foes, task.gameEvent->subType), 1};
    return EnemyGroup::GetEnemyGroups(foes);
}

// The figure beside the text: the client, or else the person to whom the task is handed in, the leader of
// its foes, or the hero.
static std::string FigureOf(const GameTask& task)
{
    if (task.client != CharacterIndex::Null)
        return CharacterData::Of(task.client)->Look();
    if (task.eventCharacter)
        return CharacterData::Of(task.eventCharacter->character)->Look();
    const std::span<const EnemyGroup> foes = FoesOf(task);
    const EnemyData* leader = foes.empty() ? nullptr : foes.front().LeaderEnemy();
    return leader ? leader->look : CharacterData::Of(CharacterIndex::zud)->Look();
}

// A line for each: "鼠胆：泾阳城外".
static std::string SourcesOf(const GameItemList& items)
{
    std::string text;
    for (const GameItemPtr& item : items)
        if (const std::string source = Whereabouts::Tell(item->itemIndex); !source.empty())
            text += (text.empty() ? "" : "\n") + item->ColorName() + "：" + source;
    return text;
}

// The client may have moved since the task was accepted.
static void FollowTheClient(GameTask& task)
{
    if (task.cityIndex != CityIndex::Null && task.client != CharacterIndex::Null)
        task.cityIndex = Errand::CityOf(task.client);
}

// "来源：永安城"; "" for a task of the story.
static std::string OriginOf(const GameTask& task)
{
    return task.cityIndex == CityIndex::Null ? "" : "来源：" + CityConfig::GetConspicuousName(task.cityIndex);
}

// Without a text the label takes no room.
void TaskDetailView::Write(const char* label, const std::string& text)
{
    Bind<stage::Label>(Owner(), label).SetText(text);
    BindObject(Owner(), label).SetActive(!text.empty());
}

void TaskDetailView::ShowTaskDetail(const GameTaskPtr& task)
{
    if (std::exchange(currentTask, task) != task)
        stage::Pointer::IgnoreUntilSeen(Owner());
    Owner().SetActive(true);
    FollowTheClient(*task);
    const std::span<const EnemyGroup> foes = FoesOf(*task);
    const std::string odds = foes.empty() ? "" : Odds::Tell(foes);
    Write("任务名", task->title);
    Write("难度", "难度：" + task->GetDifficultyColorString());
    Write("来源", OriginOf(*task));
    Write("胜算", odds.empty() ? "" : "凭眼下的身手：" + odds);
    Write("说明", task->discription);
    Write("何处可寻", SourcesOf(task->taskItems));
    Bind<stage::Figure>(Owner(), "托付人").Dress(FigureOf(*task));

    BindObject(Owner(), "物品").SetActive(!task->taskItems.empty());
    auto& wanted = Bind<ItemNumCellView>(Owner(), "所需物品");
    wanted.ink = Bind<stage::Label>(Owner(), "说明").Style().color;
    wanted.LoadItemNumCell(task->taskItems, true);
    const bool promises = task->showRewards && task->rewards && task->rewards->IsNotEmpty();
    BindObject(Owner(), "奖励").SetActive(promises);
    if (promises)
        Bind<RewardItemListView>(Owner(), "任务奖励").ShowItemList(*task->rewards);
    ShowButtons();
    stage::RebuildLayout(Owner());
    Bind<stage::ScrollView>(Owner(), "内容").SetPosition({0, 1});
}

void TaskDetailView::ShowButtons()
{
    const bool accepted = std::ranges::count(GameParty::AcceptTasks(), currentTask) > 0;
    BindObject(Owner(), "领取").SetActive(static_cast<bool>(acceptCallback));
    BindObject(Owner(), "放弃").SetActive(accepted && currentTask->CanGiveUp());
    BindObject(Owner(), "提交").SetActive(accepted && currentTask->IsHandedInFromLog());
}
