#include "config/registries/ItemConfig.h"
#include "dungeon/Loot.h"
#include "dungeon/SecretPlaceLot.h"
#include "foundation/ExpandMethod.h"
#include "foundation/Numbers.h"
#include "ui/shops/ShopManager.h"

using stage::Random;

namespace
{

struct Market
{
    int level = 0;
    std::vector<SecretPlaceIndex> dungeons; // empty for all others of the level
    std::vector<int> grades;
    std::vector<ItemPool> finest; // in place of the ordinary pieces of the last grade
    Loot stones;
    std::vector<Weighted<Loot>> materials;
};

const std::vector<Market>& Markets()
{
    static const auto rows = ReadTable<Market>("dungeon_market", {{Key("level"), &Market::level},
                                                                  {Key("dungeons"), &Market::dungeons},
                                                                  {"grades", &Market::grades},
                                                                  {"finest", &Market::finest},
                                                                  {"stones", &Market::stones},
                                                                  {"materials", &Market::materials}});
    return rows;
}

const ReadAtStart atStart([] { Markets(); });

GameItemPtr DrawEquipment(const Market& market)
{
    const int grade = ItemConfig::GetRandomGrade(market.grades);
    std::vector<ItemIndex> kinds;
    if (market.finest.empty() || grade < std::ssize(market.grades))
        kinds = ItemConfig::GetEquipmentIndexList(market.level, grade);
    else
        for (const ItemPool pool : market.finest)
            std::ranges::copy(PoolItems(pool), std::back_inserter(kinds));
    return kinds.empty() ? nullptr : MakeItem(ExpandMethod::RandomValue(kinds));
}

GameItemPtr DrawGood(const Market& market, SecretPlace place)
{
    const int roll = Random::Int(100);
    const GameItemPtr good = roll < 40   ? DrawEquipment(market)
                             : roll < 70 ? market.stones.Draw(place)
                                         : DrawLoot(market.materials, place);
    const float markUp = 0.1f * static_cast<float>(Random::Int(11));
    if (good)
        good->tempPrice = Round((1 + markUp) * static_cast<float>(good->itemData->price));
    return good;
}

GameItemList DrawStock(SecretPlace place)
{
    constexpr std::size_t goods = 20;
    GameItemList stock;
    for (const Market& market : Markets())
        if (market.level == place.level && (market.dungeons.empty() || place.IsAmong(market.dungeons)))
            while (stock.size() < goods)
                stock.push_back(DrawGood(market, place));
    std::erase(stock, nullptr);
    return stock;
}

} // namespace

Script MoveToBlackMarket(SecretPlaceLot lot)
{
    if (!lot.Explored() || !lot.Data().gameItems)
        lot.Data().gameItems = DrawStock(lot.place);
    lot.PartyLotIndexUpdate();

    // The shop may outlive the lot's record, so it gets a list of its own.
    const auto stock = std::make_shared<GameItemList>(*lot.Data().gameItems);
    Reply<bool> left;
    ShopManager::ShowShopView(stock, [answer = left.Answer()] { answer(true); });
    co_await left;
    lot.Data().gameItems = *stock;
}
