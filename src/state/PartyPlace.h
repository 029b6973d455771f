#pragma once

#include "config/Names.h"
#include "foundation/GridPos.h"

#include <memory>
#include <vector>

struct SecretPlaceData;
struct SecretPlaceInfo;

namespace GameParty
{

// Where the party is. Each can be assigned to; the scene stays until GotoCurrentScence loads the new one.
// CityIndex is Null on the map. In a dungeon that was entered from a city it is still that city.
::CityIndex& CityIndex();
// The quarter of the city, 0 where the party arrives; and a place inside that quarter, 0 for none.
int& RegionIndex();
int& SubRegionIndex();
std::vector<::CityIndex>& ExploredCity();
// The tile on the map, also while the party is in a city or a dungeon.
GridPos& Pos();
::Direction& Direction();
// Left or Right, as the party's figure looks.
::Direction& Face();
// Changes Direction, but not Face.
void TurnRound();

// Nullptr outside dungeons.
::SecretPlaceData* SecretPlaceData();
void SetSecretPlaceData(std::unique_ptr<::SecretPlaceData> place);
inline bool InSecretPlace()
{
    return SecretPlaceData() != nullptr;
}
// Makes an empty record for a dungeon that has none.
SecretPlaceInfo& GetSecretPlaceInfo(SecretPlaceIndex secretPlaceType);
// Of the dungeon that the party is in; nullptr outside.
SecretPlaceInfo* GetSecretPlaceInfo();
// Makes the dungeon's record if it has none. `refreshExtraRewardTime` starts the wait for its extra rewards
// anew. Nobody calls it yet.
void RefreshSecretPlaceInfo(SecretPlaceIndex secretPlaceType, bool refreshExtraRewardTime);
inline bool isInWorldScene()
{
    return CityIndex() == none<::CityIndex> && !InSecretPlace();
}

} // namespace GameParty
