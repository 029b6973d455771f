#pragma once

#include "state/progress/SettlementData.h"

#include <array>

// The score of the running game: a base and five parts, times a rate for its difficulty.
namespace StatisticsManager
{

int GetBasePoint();
int GetBattlePoint();
int GetPresAndTaskPoint();
int GetRelationshipPoint();
int GetEfficiencyPoint();
int GetMapExlorePoint();
float GetDiffcultRate();
SettlementData GetSettlementData();

// How many people stand at each level of relationship: companions by their present favour, all others by
// their highest so far.
struct Relationships
{
    std::array<int, 5> companions{}, others{};
};
Relationships CountRelationships();
int CountCompletedTasks(GameTaskType type);

} // namespace StatisticsManager
