#pragma once

#include "tasks/GameTask.h"

// What people pay, by how far along the road they live and how hard the work was, as
// task_rewards.tsv says.
class TaskRewards
{
public:
    // With an errand for some present goes its price.
    static GameRewards OfErrand(const GameTask& task);
    // A hunt pays no gold, an order of equipment no prestige.
    static GameRewards OfBounty(const GameTask& task);
    // The thing that goes with the money: equipment, a soul stone or something useful. Null if there is
    // none.
    static GameItemPtr GetRewardItem(CityIndex cityIndex, int difficulty);
};
