#include "state/PartyPlace.h"

#include "state/GamePartyData.h"
#include "state/PartyRecord.h"
#include "state/PartyTime.h"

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

static Direction TurnedAround(Direction direction)
{
    switch (direction)
    {
    case Direction::Up:
        return Direction::Down;
    case Direction::Down:
        return Direction::Up;
    case Direction::Left:
        return Direction::Right;
    default:
        return Direction::Left;
    }
}

void GameParty::TurnRound()
{
    Direction() = TurnedAround(Direction());
}

void GameParty::SetSecretPlaceData(std::unique_ptr<::SecretPlaceData> place)
{
    partyData->secretPlaceData = std::move(place);
}

SecretPlaceInfo& GameParty::GetSecretPlaceInfo(SecretPlaceIndex secretPlaceType)
{
    return partyData->secretPlaceInfoDic[secretPlaceType];
}

SecretPlaceInfo* GameParty::GetSecretPlaceInfo()
{
    return InSecretPlace() ? &GetSecretPlaceInfo(SecretPlaceData()->index) : nullptr;
}

void GameParty::RefreshSecretPlaceInfo(SecretPlaceIndex secretPlaceType, bool refreshExtraRewardTime)
{
    SecretPlaceInfo& info = GetSecretPlaceInfo(secretPlaceType);
    if (refreshExtraRewardTime)
        info.extraRewardTime = Time();
}
