#include "tasks/GameTask.h"

#include "foundation/ToastManager.h"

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
