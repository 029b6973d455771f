#include "tasks/GameTask.h"

#include "Random.h"
#include "config/GameConfig.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskType.h"
#include "config/registries/CityConfig.h"
#include "foundation/CommonTools.h"
#include "foundation/ExpandMethod.h"
#include "foundation/Numbers.h"
#include "foundation/views/ToastManager.h"
#include "tasks/Bounties.h"
#include "tasks/Errands.h"
#include "world/events/RandomEventMgr.h"

#include <algorithm>
#include <array>

GameTask::GameTask(GameTaskIndex taskIndex_) : taskIndex(taskIndex_)
{
    InitWithIndex();
    initComplete = true;
}

void GameTask::InitWithIndex()
{
    if (GetTaskType() == GameTaskType::Entrust)
        Errands::FillIn(*this);
    else if (GetTaskType() == GameTaskType::Reward)
        Bounties::FillIn(*this);
    else
        ReloadMainAndSideTask();
}

void GameTask::Loaded()
{
    std::erase(taskItems, nullptr);
    // All other texts depend on the story, which is still that of the game being left.
    // GameParty::LoadSaveData writes them later.
    if (GetTaskType() == GameTaskType::Reward)
        Bounties::FillIn(*this);
}

GameTaskType GameTask::GetTaskType(GameTaskIndex index)
{
    const int number = static_cast<int>(index);
    if (number < 1000)
        return GameTaskType::Main;
    if (number < 1999)
        return GameTaskType::Side;
    return number < 4999 ? GameTaskType::Reward : GameTaskType::Entrust;
}

std::string GameTask::GetTitleDisplayString() const
{
    constexpr std::array kinds{"主线", "支线", "委托", "悬赏"};
    return "【" + std::string(kinds[static_cast<std::size_t>(GetTaskType())]) + "】" + title;
}

std::string GameTask::GetDifficultyColorString() const
{
    constexpr std::array words{"简单", "普通", "困难", "极难"};
    const int hard = std::clamp(difficulty, 0, 3);
    const int grade = hard + (hard < 3 ? 1 : 2);
    return CommonTools::GetColorTextString(GameConfig::GetItemColor(grade),
                                           words[static_cast<std::size_t>(hard)]);
}

int GameTask::GetTaskDifficulty(const GameItemList& taskItems)
{
    if (taskItems.empty())
        return 0;
    const GameItem& first = *taskItems.front();
    if (first.itemType() == ItemType::药品 || first.CanAsGift())
        return std::clamp(first.grade() - 1, 0, 3);
    if (first.itemType() != ItemType::材料)
        return 0;
    int effort = 0;
    for (const GameItemPtr& item : taskItems)
        effort += item->grade() == 2 ? item->count * 2 : item->count;
    constexpr std::array levels{10, 20, 40};
    return static_cast<int>(std::ranges::lower_bound(levels, effort) - levels.begin());
}

bool GameTask::CreateGameEvent()
{
    if (eventType == GameEventType::Null || !IsRandomTask())
        return true;
    if (!gameEvent)
    {
        const std::optional<GridPos> pos = FindEmptyPosInRect(CityConfig::GetCityRegion(cityIndex));
        if (!pos)
        {
            ToastManager::ShowToast("悬赏任务初始化失败！");
            return false;
        }
        gameEvent = std::make_shared<GameEvent>(*pos, eventType);
    }
    gameEvent->gameTask = *this;
    canTrack = true;
    return true;
}

std::optional<GridPos> GameTask::FindEmptyPosInRect(stage::Rect rect)
{
    constexpr int tries = 100;
    for (int i = 0; i < tries && !rect.Empty(); i++)
    {
        const GridPos pos{Truncate(rect.x) + stage::Random::Int(Truncate(rect.width)),
                          Truncate(rect.y) + stage::Random::Int(Truncate(rect.height))};
        if (RandomEventMgr::CheckPosEmpty(pos))
            return pos;
    }
    const std::vector<GridPos> empty = RandomEventMgr::FindEmptyPos(rect);
    return empty.empty() ? std::nullopt : std::optional(ExpandMethod::RandomValue(empty));
}

GameTaskPtr MakeTask(GameTaskIndex taskIndex)
{
    return std::make_shared<GameTask>(taskIndex);
}
