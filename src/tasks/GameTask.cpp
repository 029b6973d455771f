#include "tasks/GameTask.h"

#include "foundation/Story.h"
#include "foundation/ToastManager.h"
#include "state/GameParty.h"

GameTaskType GameTask::GetTaskType(GameTaskIndex index)
{
    const int number = static_cast<int>(index);
    if (number < 1000)
        return GameTaskType::Main;
    if (number < 1999)
        return GameTaskType::Side;
    return number < 4999 ? GameTaskType::Reward : GameTaskType::Entrust;
}

bool GameTask::CreateGameEvent()
{
    if (eventType == GameEventType::Null || !IsRandomTask())
        return true;
    if (!gameEvent)
    {
        // No map has room for it yet.
        ToastManager::ShowToast("悬赏任务初始化失败！");
        return false;
    }
    gameEvent->gameTask = *this;
    canTrack = true;
    return true;
}

Script GameTask::TriggerEntrustTask(GameTaskPtr task)
{
    GameParty::AcceptTask(task);
    co_return;
}

Script GameTask::ProcessTask(GameTaskPtr task)
{
    if (GameParty::IsItemEnough(task->taskItems))
        GameParty::CompleteTask(task);
    else
        co_await Story::Say(CharacterIndex::zud, "需要的任务物品还没有集齐，等集齐了再说吧！");
}
