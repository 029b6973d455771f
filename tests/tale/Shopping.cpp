#include "tale/Shopping.h"

#include "config/names/ItemIndex.h"
#include "config/names/ShopType.h"
#include "config/registries/ItemConfig.h"
#include "state/DebugTools.h"
#include "state/PartyBag.h"
#include "state/PartyPlace.h"
#include "state/PartyPurse.h"
#include "tale/Player.h"
#include "ui/shops/ShopManager.h"

bool Sells(CityIndex place, ItemIndex item, int count)
{
    for (const ShopType shop : {ShopType::杂货店, ShopType::药店, ShopType::酒楼})
        for (const auto stock = StockOf(place, shop); const GameItemPtr& ware : *stock)
            if (ware->itemIndex == item && ware->count >= count)
                return true;
    return false;
}

int PriceHere(ItemIndex item)
{
    for (const ShopType shop : {ShopType::杂货店, ShopType::药店, ShopType::酒楼})
        for (const auto stock = StockOf(GameParty::CityIndex(), shop); const GameItemPtr& ware : *stock)
            if (ware->itemIndex == item)
                return ware->GetPrice();
    return ItemConfig::GetItemData(item)->price;
}

namespace
{

// Price and bag may change while he earns the silver.
void BuyUpTo(Player& you, ItemIndex item, int count)
{
    const auto lacking = [=]
    {
        return count - GameParty::GetCountOfItem(item);
    };
    while (GameParty::Gold() < lacking() * PriceHere(item))
        RaiseSilver(you, lacking() * PriceHere(item));
    if (lacking() > 0)
        you.Buy(item, lacking());
}

} // namespace

void Visit(Player& you, CityIndex place)
{
    constexpr int few = 12, plenty = 40;
    if (std::ranges::count(GameParty::ExploredCity(), place) > 0)
        you.TravelTo(place);
    else
        you.GoTo(place);
    if (!you.earns && Sells(place, ItemIndex::传送符, plenty) &&
        GameParty::GetCountOfItem(ItemIndex::传送符) < few)
        BuyUpTo(you, ItemIndex::传送符, plenty);
}

int CharmsToSpare(const Player& you)
{
    constexpr int share = 4; // of the purse
    return you.earns ? GameParty::Gold() / share / ItemConfig::GetItemData(ItemIndex::传送符)->price : 99;
}

std::optional<CityIndex> WhoSells(ItemIndex item)
{
    if (Sells(GameParty::CityIndex(), item))
        return GameParty::CityIndex();
    for (const CityIndex place : GameParty::ExploredCity())
        if (Sells(place, item))
            return place;
    return std::nullopt;
}

void Provide(Player& you, ItemIndex item, int count)
{
    if (GameParty::GetCountOfItem(item) >= count)
        return;
    const std::optional<CityIndex> market = WhoSells(item);
    if (!market)
        throw Stuck(Named("he knows no shop that has", item));
    Visit(you, *market);
    BuyUpTo(you, item, count);
}

void RaiseSilver(Player& you, int silver)
{
    constexpr int forTheRoad = 2000, level = 5, grade = 5;
    if (you.earns)
        return you.earns(silver);
    const int lacking = silver + forTheRoad - GameParty::Gold();
    if (lacking <= 0)
        return;
    const ItemIndex spare = ItemConfig::GetEquipmentListIndex(level, grade, {EquipmentType::武器}).at(0);
    DebugTools::GiveItem(NameOf(spare), lacking / ItemConfig::GetItemData(spare)->salesPrice + 1);
    you.Sell(GameParty::GetItemList([spare](const ItemData& kind) { return kind.index == spare; }));
}
