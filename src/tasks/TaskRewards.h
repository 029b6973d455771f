#pragma once

#include "tasks/GameTask.h"

// What people pay, by the level of their city and the difficulty of the work, as task_rewards.tsv says.
class TaskRewards
{
public:
    // If the errand asks for a present, the gold includes its price.
    static GameRewards OfErrand(const GameTask& task);
    // A hunt pays no gold, an order of equipment no prestige.
    static GameRewards OfBounty(const GameTask& task);
    // Drawn anew at each call: equipment, a soul stone or something useful; null if there is none. The two
    // above already contain one.
    static GameItemPtr GetRewardItem(CityIndex cityIndex, int difficulty);
};
