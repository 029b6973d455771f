#include "dungeon/SecretPlaceLot.h"
#include "dungeon/screens/lots/BuffSelectCanvas.h"
#include "state/PartyPlace.h"
#include "state/StoryGains.h"

Script MoveToBuffLot(SecretPlaceLot lot)
{
    lot.PartyLotIndexUpdate();
    StoryGains::DrawAsBefore();
    Reply<SecretPlaceBuff> picked;
    BuffSelectCanvas::ShowBuffSelectView(SecretPlaceBuff::DrawOffer(lot.place), picked.Answer());
    const SecretPlaceBuff buff = co_await picked;
    GameParty::SecretPlaceData()->secretPlaceBuffs.push_back(buff);
    lot.place.Info().rewardsProcess += buff.Progress();
}
