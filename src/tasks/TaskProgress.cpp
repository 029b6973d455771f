#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/GameTaskType.h"
#include "foundation/views/ToastManager.h"
#include "state/PartyBag.h"
#include "state/PartyPurse.h"
#include "state/PartyTasks.h"
#include "story/Deeds.h"
#include "tasks/Errands.h"

// How tasks are handed in, step by step, and paid.

using namespace Story;

Script GameTask::TriggerEntrustTask(GameTaskPtr task)
{
    if (task->GetTaskType() == GameTaskType::Entrust)
        co_await Errands::Offer(task);
    else
        GameParty::AcceptTask(task);
}

// The last step takes what was asked for; on the way there some of it may still be missing.
static bool Lacks(const GameTask& task)
{
    return task.stepIndex + 1 >= task.stepCount && !GameParty::IsItemEnough(task.taskItems);
}

Script GameTask::ProcessTask(GameTaskPtr task, GameItemPtr given)
{
    if (!co_await Errands::ChooseItems(task, given))
        co_return;
    if (Lacks(*task))
    {
        if (!task->eventCharacter)
        {
            ToastManager::ShowToast("缺少任务物品！");
            co_return;
        }
        Stand(HeroAndCompanion(), {task->eventCharacter->character});
        co_await Say(CharacterIndex::zud, "需要的任务物品还没有集齐，等集齐了再说吧！");
        co_return;
    }
    GameParty::TakeBackMyths(task->taskItems);
    GameParty::LoseItemList(task->taskItems);
    co_await Errands::Finish(task);
}

Script GameTask::StepIndexIncrease(GameTaskPtr task)
{
    task->stepIndex++;
    const bool isErrand = task->GetTaskType() == GameTaskType::Entrust;
    if (isErrand)
        Errands::FillIn(*task);
    if (!task->canTrack)
        GameParty::GiveUpTrackTask(task);
    if (task->stepIndex < task->stepCount)
    {
        GameParty::SendTaskChangeAction();
        co_return;
    }
    // The task is completed before the panel shows, so that it can't pay twice if the scene ends with the
    // panel open.
    if (!GameParty::Complete(task))
        co_return;
    if (task->rewards && task->rewards->IsNotEmpty())
    {
        GameParty::GainRewards(*task->rewards);
        const bool isTreasure = task->taskIndex == GameTaskIndex::藏宝图任务;
        const bool wasHunt = task->gameEvent && task->gameEvent->willRemove; // whose foe has just faded
        co_await Show({.title = isTreasure ? "获得了宝物！" : "任务完成！",
                       .gameRewards = task->rewards,
                       .comesByItself = wasHunt});
    }
    if (isErrand)
        Errands::WinFavor(*task);
}

void GameTask::GiveUpCallback()
{
    Errands::TakeBack(*this);
}
