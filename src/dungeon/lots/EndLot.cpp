#include "config/names/SecretPlaceIndex.h"
#include "config/names/VariableIndex.h"
#include "dungeon/SecretPlaceLot.h"
#include "state/PartyPlace.h"

Script MoveToEndLot(SecretPlaceLot lot)
{
    GameParty::SecretPlaceData()->currentLotPos = lot.pos;
    if (lot.place.index == SecretPlaceIndex::西蜀_密道)
        Story::Set(VariableIndex::西蜀密道, 2);
    return SecretPlace::ShowRewardList(lot.place.index);
}
