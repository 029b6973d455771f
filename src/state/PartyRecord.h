#pragma once

#include "config/Names.h"

#include <map>
#include <memory>

struct GamePartyData;
struct StatisticsData;

namespace GameParty
{

// The party's record. It is always there; before a game it is empty.
extern std::shared_ptr<GamePartyData> partyData;

std::map<EnemyIndex, int>& EnemyAtlasDic();
// Star points, including those that the star chart uses.
int& StartPoint();
std::map<StarDiskIndex, int>& StarPartyDic();
::StatisticsData& StatisticsData();

} // namespace GameParty
