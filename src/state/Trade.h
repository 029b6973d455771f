#pragma once

#include "foundation/Listeners.h"
#include "model/GameItem.h"

#include <cstdint>

// A trade with a shop. Items to buy and to sell go from the stock and the bag into two baskets, until all
// are paid for at once or put back. Saving and changing the scene put them back. Call Cancel before the trade
// is destroyed, or they are lost.
class Trade
{
public:
    // Stacks of one kind and price in the stock become one.
    explicit Trade(std::shared_ptr<GameItemList> stock);
    Trade(const Trade&) = delete;
    Trade& operator=(const Trade&) = delete;

    const GameItemList& ShopItems() const { return *shopItems; }
    const GameItemList& BuyItems() const { return buyItems; }
    const GameItemList& SellItems() const { return sellItems; }
    std::int64_t ExpendValue() const;
    std::int64_t IncomeValue() const;

    // False, with a toast, for what is locked or unsaleable. Sell doesn't check this.
    static bool CanSell(const GameItem& item);
    // Into the baskets: entries of the stock or the bag. For a part of a stack, pass a new one with the same
    // tempPrice.
    void Buy(const GameItemPtr& item);
    void Sell(const GameItemList& items);
    // An entry of a basket goes back where it came from.
    void TakeBackPurchase(const GameItemPtr& item);
    void TakeBackSale(const GameItemPtr& item);

    // Sold items are lost, but myths that were granted to them return to the bag. If the gold is short, a
    // toast says so and nothing changes.
    void Complete();
    void Cancel();
    static void CancelAll() { cancellation.Call(); }

    // After each change of the baskets.
    Action<> changed;

private:
    void SortShopItemList();

    std::shared_ptr<GameItemList> shopItems;
    GameItemList shopOriginItems; // the stock's order
    GameItemList buyItems, sellItems;

    static inline Listeners<> cancellation;
    Listeners<>::Listening onCancellation;
    Listeners<SceneIndex>::Listening onSceneChange;
};
