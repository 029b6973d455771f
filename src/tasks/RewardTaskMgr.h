#pragma once

#include "tasks/GameTask.h"

#include <map>

// The bounty boards of the cities.
class RewardTaskMgr
{
public:
    static inline std::map<CityIndex, GameTaskList> taskDic;

    // New bounties on every board.
    static void RefreshRewardTask() {}
};
