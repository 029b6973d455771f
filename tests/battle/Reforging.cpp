// Affixes drawn anew, at the stations of dungeons.

#include "battle/Upkeep.h"
#include "dungeon/Reforge.h"
#include "dungeon/SecretPlaceLot.h"
#include "model/GameActor.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"

namespace
{

// What other affixes would bring on average to whoever wears it, if only better ones are kept.
double Hope(GameItem& item, const GameActor& wearer)
{
    constexpr int draws = 6;
    const double before = Upkeep::FightingWorth(wearer);
    const std::vector<RandomAttrData> own = item.randomDatas;
    double hope = 0;
    for (int i = 0; i < draws; i++)
    {
        item.refreshRandomDatas({});
        hope += std::max(Upkeep::FightingWorth(wearer) - before, 0.);
    }
    item.SetRandomDatas(own);
    return hope / draws;
}

struct Worn
{
    GameItemPtr item;
    const GameActor* wearer = nullptr;
    double hope = 0;
};

std::vector<Worn> WornThings(ItemType type)
{
    std::vector<Worn> things;
    for (const GameActor* actor : Upkeep::OnTheField())
    {
        GameItemList items = actor->equipmentSlots.GetEquipmmentList();
        for (const SoulStoneSlot& socket : actor->SoulStoneSlotList())
            if (socket.soulStone)
                items.push_back(socket.soulStone);
        for (const GameItemPtr& item : items)
            if (item->itemType() == type && !item->itemData->randomAttrTypeList.empty())
                things.push_back({item, actor, Hope(*item, *actor)});
    }
    return things;
}

} // namespace

void Upkeep::ReforgeAt(SecretPlaceLot station)
{
    std::vector<Worn> things = WornThings(ReforgedAt(station.LotType()));
    while (!things.empty())
    {
        Worn& best = *std::ranges::max_element(things, {}, &Worn::hope);
        const GameItemList cost = GetReforgeCost(*best.item, station.Data().dataValue1, true, {});
        int price = 0;
        for (const GameItemPtr& material : cost)
            price += material->count * material->itemData->salesPrice;
        if (best.hope < worthOfSilver * price * PartyWorth() || !GameParty::IsItemEnough(cost))
            return;
        GameParty::LoseItemList(cost);
        station.Data().dataValue1++;
        const double before = FightingWorth(*best.wearer);
        const std::vector<RandomAttrData> own = best.item->randomDatas;
        best.item->refreshRandomDatas({});
        if (FightingWorth(*best.wearer) <= before)
            best.item->SetRandomDatas(own);
        best.hope = Hope(*best.item, *best.wearer);
    }
}
