#include "state/Trade.h"

#include "model/Refuse.h"
#include "state/PartyBag.h"
#include "state/PartyPurse.h"
#include "state/PartyScenes.h"

#include <algorithm>
#include <limits>

Trade::Trade(std::shared_ptr<GameItemList> stock)
    : shopItems(std::move(stock)), onCancellation(cancellation.Add([this] { Cancel(); })),
      onSceneChange(GameParty::sceneWillChangeActions.Add([this](SceneIndex) { Cancel(); }))
{
    for (const GameItemPtr& item : std::exchange(*shopItems, {}))
    {
        const bool endless = item && item->count < 0;
        endless ? shopItems->push_back(item) : GameItem::GainItem(*shopItems, item);
    }
    shopOriginItems = *shopItems;
}

std::int64_t Trade::ExpendValue() const
{
    std::int64_t sum = 0;
    for (const GameItemPtr& item : buyItems)
        sum += std::int64_t{item->GetPrice()} * item->count;
    return sum;
}

std::int64_t Trade::IncomeValue() const
{
    std::int64_t sum = 0;
    for (const GameItemPtr& item : sellItems)
        sum += std::int64_t{item->itemData->salesPrice} * item->count;
    return sum;
}

bool Trade::CanSell(const GameItem& item)
{
    if (item.locked)
        return Refuse("该物品已锁定，无法出售！");
    return item.itemData->salability || Refuse("该物品无法出售！");
}

void Trade::Buy(const GameItemPtr& item)
{
    GameItem::GainItem(buyItems, item);
    GameItem::LoseItem(*shopItems, item, true);
    Run(changed);
}

void Trade::Sell(const GameItemList& items)
{
    GameItem::GainItemList(sellItems, items, false);
    GameItem::LoseItemList(GameParty::ItemList(), items);
    Run(changed);
}

void Trade::TakeBackPurchase(const GameItemPtr& item)
{
    GameItem::GainItem(*shopItems, item);
    GameItem::LoseItem(buyItems, item, true);
    SortShopItemList();
    Run(changed);
}

void Trade::TakeBackSale(const GameItemPtr& item)
{
    GameParty::GainItem(item);
    GameItem::LoseItem(sellItems, item);
    Run(changed);
}

void Trade::Complete()
{
    const std::int64_t total = IncomeValue() - ExpendValue();
    if (GameParty::Gold() + total < 0)
        return ToastManager::ShowToast("持有的金钱不足，无法完成交易！");
    GameParty::TakeBackMyths(std::exchange(sellItems, {}));
    GameParty::GainItemList(std::exchange(buyItems, {}));
    GameParty::GainGold(static_cast<int>(std::min<std::int64_t>(total, std::numeric_limits<int>::max())));
    // Stacks that were bought whole now belong to the party and have lost the shop's price, so
    // shopOriginItems must not keep them.
    shopOriginItems = *shopItems;
    Run(changed);
}

void Trade::Cancel()
{
    if (buyItems.empty() && sellItems.empty())
        return;
    GameParty::GainItemList(std::exchange(sellItems, {}));
    GameItem::GainItemList(*shopItems, std::exchange(buyItems, {}));
    SortShopItemList();
    Run(changed);
}

void Trade::SortShopItemList()
{
    const auto place = [this](const GameItemPtr& item)
    {
        const auto same = [&](const GameItemPtr& origin)
        {
            return item->independent()
                       ? origin == item
                       : origin->itemIndex == item->itemIndex && origin->tempPrice == item->tempPrice;
        };
        return std::ranges::find_if(shopOriginItems, same) - shopOriginItems.begin();
    };
    std::ranges::stable_sort(*shopItems, {}, place);
}
