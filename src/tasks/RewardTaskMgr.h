#pragma once

#include "tasks/GameTask.h"

#include <map>

// The bounty boards of the cities.
class RewardTaskMgr
{
public:
    static inline std::map<CityIndex, GameTaskList> taskDic;

    // Nine new bounties on every board. Those that the party has taken stay with it.
    static void RefreshRewardTask();
    // What hangs there now; nothing in a place without a board.
    static GameTaskList GetCityRewardTasks(CityIndex cityIndex);
    // Takes a bounty off the city's board and accepts it. If the party can't accept it, it stays on the
    // board.
    static bool Accept(CityIndex cityIndex, GameTaskPtr task);
    // A party of renown is offered more hunts: of common foes first, later of elites too.
    static int GetAdjustWeight(int weight, EnemyGrade enemyGrade);
};
