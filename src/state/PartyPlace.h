#pragma once

#include "config/Names.h"
#include "foundation/GridPos.h"

#include <memory>
#include <vector>

struct SecretPlaceData;
struct SecretPlaceInfo;

namespace GameParty
{

// Where the party is. Each can be assigned to.
::CityIndex& CityIndex();
int& RegionIndex();
int& SubRegionIndex();
std::vector<::CityIndex>& ExploredCity();
GridPos& Pos();
::Direction& Direction();
::Direction& Face();
void TurnRound();

// Nullptr outside dungeons.
::SecretPlaceData* SecretPlaceData();
void SetSecretPlaceData(std::unique_ptr<::SecretPlaceData> place);
inline bool InSecretPlace()
{
    return SecretPlaceData() != nullptr;
}
SecretPlaceInfo& GetSecretPlaceInfo(SecretPlaceIndex secretPlaceType);
// Of the dungeon that the party is in; nullptr outside.
SecretPlaceInfo* GetSecretPlaceInfo();
// Makes the dungeon's record if it has none. If asked, the days until its extra rewards count from now.
// Nobody calls it yet.
void RefreshSecretPlaceInfo(SecretPlaceIndex secretPlaceType, bool refreshExtraRewardTime);
inline bool isInWorldScene()
{
    return CityIndex() == none<::CityIndex> && !InSecretPlace();
}

} // namespace GameParty
