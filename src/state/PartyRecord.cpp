#include "config/names/CityIndex.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"

// What others read and write of the party's record. Not inline, so that the many who include the party
// needn't know of what its record is made.

::SecretPlaceData* GameParty::SecretPlaceData()
{
    return partyData->secretPlaceData.get();
}

::CityIndex& GameParty::CityIndex()
{
    return partyData->cityIndex;
}

int& GameParty::RegionIndex()
{
    return partyData->regionIndex;
}

int& GameParty::SubRegionIndex()
{
    return partyData->subRegionIndex;
}

std::vector<::CityIndex>& GameParty::ExploredCity()
{
    return partyData->exploredCity;
}

GridPos& GameParty::Pos()
{
    return partyData->pos;
}

::Direction& GameParty::Direction()
{
    return partyData->direction;
}

::Direction& GameParty::Face()
{
    return partyData->face;
}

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

std::vector<GameCharacter*>& GameParty::GameCharacters()
{
    return partyData->gameCharacters;
}

int GameParty::Time()
{
    return partyData->time;
}

int GameParty::GetStamina()
{
    return partyData->stamina;
}

int GameParty::Gold()
{
    return partyData->gold;
}

int GameParty::Prestige()
{
    return partyData->prestige;
}

int GameParty::PrestigeLevel()
{
    return partyData->prestigeLevel;
}

int GameParty::TotalPrestige()
{
    return partyData->totalPrestige;
}

GameItemList& GameParty::ItemList()
{
    return partyData->itemList;
}

GameTaskList& GameParty::AcceptTasks()
{
    return partyData->acceptTasks;
}

GameTaskList& GameParty::CompletedTasks()
{
    return partyData->completedTasks;
}

GameTaskList& GameParty::GetTrackTasks()
{
    return partyData->trackTasks;
}

bool& GameParty::ShowTaskTips()
{
    return partyData->showTaskTips;
}

float GameParty::GetWorldMapBuffValue(AttributeType attributeType)
{
    return partyData->worldMapBuff.GetAttributeValue(attributeType);
}
