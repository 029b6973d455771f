#pragma once

#include "config/names/ItemIndex.h"
#include "dungeon/SecretPlaceLot.h"
#include "state/PartyPlace.h"

// What the scenes of tasks have in common at their ends.
namespace Story
{

inline GameItemPtr Stars(int count)
{
    return MakeItem(ItemIndex::星石, count);
}

// Ends the visit: the cards are turned, and the party comes out in this place instead of on the map.
inline Script LeaveFor(CityIndex place, SecretPlaceLot lot)
{
    GameParty::CityIndex() = place;
    return SecretPlace::ShowRewardList(lot.place.index);
}

} // namespace Story
