#include "state/PartyTasks.h"

#include "config/names/GameTaskType.h"
#include "foundation/views/ToastManager.h"
#include "npc/GameCharacter.h"
#include "state/GamePartyData.h"
#include "state/PartyBag.h"
#include "state/PartyRecord.h"
#include "state/progress/StatisticsData.h"
#include "tasks/GameTask.h"

#include <algorithm>

Listeners<> GameParty::taskChangeActions, GameParty::trackTaskChangeActions;

static bool Holds(const GameTaskList& tasks, const GameTaskPtr& task)
{
    return std::ranges::find(tasks, task) != tasks.end();
}

template <class Filter>
static GameTaskList Those(const GameTaskList& tasks, Filter filter)
{
    GameTaskList found;
    std::ranges::copy_if(tasks, std::back_inserter(found), filter);
    return found;
}

GameTaskList& GameParty::AcceptTasks()
{
    return partyData->acceptTasks;
}

GameTaskList& GameParty::CompletedTasks()
{
    return partyData->completedTasks;
}

GameTaskList& GameParty::GetTrackTasks()
{
    return partyData->trackTasks;
}

bool& GameParty::ShowTaskTips()
{
    return partyData->showTaskTips;
}

GameTaskPtr GameParty::GetAcceptTask(GameTaskIndex taskIndex)
{
    const auto found = std::ranges::find(AcceptTasks(), taskIndex, &GameTask::taskIndex);
    return found == AcceptTasks().end() ? nullptr : *found;
}

GameTaskList GameParty::GetAcceptTasks(GameTaskIndex taskIndex)
{
    return Those(AcceptTasks(), [&](const GameTaskPtr& task) { return task->taskIndex == taskIndex; });
}

static GameTaskList TasksOf(GameTaskType type, bool includeCompleted)
{
    const auto isOfType = [&](const GameTaskPtr& task)
    {
        return task->GetTaskType() == type;
    };
    GameTaskList tasks = Those(GameParty::AcceptTasks(), isOfType);
    if (includeCompleted)
        std::ranges::copy_if(GameParty::CompletedTasks(), std::back_inserter(tasks), isOfType);
    return tasks;
}

GameTaskList GameParty::GetMainTasks(bool includeCompleted)
{
    return TasksOf(GameTaskType::Main, includeCompleted);
}

GameTaskList GameParty::GetSideTasks(bool includeCompleted)
{
    return TasksOf(GameTaskType::Side, includeCompleted);
}

GameTaskList GameParty::GetRewardTasks()
{
    return TasksOf(GameTaskType::Reward, false);
}

GameTaskList GameParty::GetEntrustTasks()
{
    return TasksOf(GameTaskType::Entrust, false);
}

GameTaskList GameParty::GetRandomTasks()
{
    return Those(AcceptTasks(), [](const GameTaskPtr& task) { return task->IsRandomTask(); });
}

GameTaskList GameParty::GetTasksWith(CharacterIndex character)
{
    return Those(AcceptTasks(), [&](const GameTaskPtr& task)
                 { return task->eventCharacter && task->eventCharacter->character == character; });
}

bool GameParty::IsClient(CharacterIndex character)
{
    return std::ranges::any_of(
        AcceptTasks(), [&](const GameTaskPtr& task)
        { return task->GetTaskType() == GameTaskType::Entrust && task->client == character; });
}

bool GameParty::AcceptTask(const GameTaskPtr& newTask)
{
    if (newTask->GetTaskType() == GameTaskType::Reward && GetRewardTasks().size() >= rewardTaskMaxCount)
    {
        ToastManager::ShowToast("最多只能同时领取" + std::to_string(rewardTaskMaxCount) + "个悬赏任务！");
        return false;
    }
    if (!newTask->CreateGameEvent())
        return false;
    AcceptTasks().push_back(newTask);
    if (newTask->canTrack)
        AddTrackTask(newTask);
    SendTaskChangeAction();
    return true;
}

void GameParty::CompleteTask(GameTaskIndex taskIndex, Action<bool> callback)
{
    CompleteTask(GetAcceptTask(taskIndex), std::move(callback));
}

void GameParty::CompleteTask(GameTaskPtr task, Action<bool> callback)
{
    if (!task)
        ToastManager::ShowToast("任务不存在！");
    const bool completed = task && Complete(task);
    if (completed)
        LoseItemList(task->taskItems);
    Run(callback, completed);
}

static void Count(const GameTask& task)
{
    StatisticsData& statistics = GameParty::StatisticsData();
    statistics.taskTotalCount++;
    if (task.difficulty >= 3)
        statistics.taskCount3++;
    else if (task.difficulty == 2)
        statistics.taskCount2++;
    else if (task.difficulty == 1)
        statistics.taskCount1++;
}

bool GameParty::Complete(GameTaskPtr task)
{
    if (!Holds(AcceptTasks(), task))
    {
        ToastManager::ShowToast("该任务不在任务列表中…");
        return false;
    }
    std::erase(AcceptTasks(), task);
    SendTaskChangeAction();
    GiveUpTrackTask(task);
    task->complete = true;
    if (task->IsRandomTask())
        Count(*task);
    else
        CompletedTasks().push_back(task);
    return true;
}

bool GameParty::GiveUpRandomTask(GameTaskPtr task)
{
    if (!Holds(AcceptTasks(), task))
        return false;
    task->GiveUpCallback();
    GiveUpTrackTask(task);
    std::erase(AcceptTasks(), task);
    SendTaskChangeAction();
    return true;
}

void GameParty::AddTrackTask(const GameTaskPtr& task)
{
    if (Holds(GetTrackTasks(), task))
        return;
    GetTrackTasks().push_back(task);
    SendTrackTaskChangeAction();
}

void GameParty::GiveUpTrackTask(GameTaskPtr task)
{
    if (std::erase(GetTrackTasks(), task) > 0)
        SendTrackTaskChangeAction();
}

void GameParty::ReloadMainAndSideTask(GameTaskIndex taskIndex, bool sendChangeAction)
{
    const GameTaskPtr task = GetAcceptTask(taskIndex);
    if (!task)
        return;
    task->ReloadMainAndSideTask();
    if (sendChangeAction)
        SendTaskChangeAction();
}

void GameParty::RetellTasks()
{
    for (const GameTaskPtr& task : AcceptTasks())
        task->ReloadMainAndSideTask();
}

void GameParty::SendTaskChangeAction()
{
    taskChangeActions.Call();
}

void GameParty::SendTrackTaskChangeAction()
{
    trackTaskChangeActions.Call();
}
