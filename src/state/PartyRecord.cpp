#include "state/PartyRecord.h"

#include "state/GamePartyData.h"

std::shared_ptr<GamePartyData> GameParty::partyData = std::make_shared<GamePartyData>();

std::map<EnemyIndex, int>& GameParty::EnemyAtlasDic()
{
    return partyData->enemyAtlasDic;
}

int& GameParty::StartPoint()
{
    return partyData->startPoint;
}

std::map<StarDiskIndex, int>& GameParty::StarPartyDic()
{
    return partyData->starPartyDic;
}

::StatisticsData& GameParty::StatisticsData()
{
    return partyData->statisticsData;
}
