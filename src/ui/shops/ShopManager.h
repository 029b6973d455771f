#pragma once

#include "foundation/views/DialogOf.h"
#include "foundation/views/GainPanel.h"
#include "state/Trade.h"

class BackpackManager;
class ItemCollectionView;

// A shop that takes gold: its stock, the party's bag, and between them the two baskets of a Trade. Leaving
// puts back whatever isn't paid for.
class ShopManager : public DialogOf<ShopManager>, public GainPanel
{
public:
    static constexpr const char* layout = "Prefab/UI/商店/商店Canvas";

    // A city's tavern or chemist; for any other type its grocery.
    static void ShowShopView(CityIndex cityIndex, ShopType shopType);
    // Anybody else's goods; what is bought leaves that list. The action comes when the player leaves, not if
    // the scene ends first.
    static void ShowShopView(std::shared_ptr<GameItemList> gameItems, Action<> left = {});
    // Leaves a shop that a story waits for, so that the story goes on. False for a city's shop.
    bool TakeAsRead() override;

private:
    void OnMade() override;
    bool OnInput() override;
    void OnClosed() override;
    void WireGrids();

    void ReloadView(std::shared_ptr<GameItemList> shopItemList, ShopType type);
    void ShowTrade();
    void ShowTotals();
    void Buy(const GameItemPtr& item);
    void Sell(const GameItemPtr& item);
    void BatchSell();
    void Complete();
    void HideView();

    ItemCollectionView *shopItemManager = nullptr, *buyItemManager = nullptr, *sellItemManager = nullptr;
    BackpackManager* backpack = nullptr;
    std::optional<Trade> trade;
    Action<> leftCallback;
};

// The stock of a city's shop, not a copy. A city without such a shop gives an empty list, which isn't kept.
std::shared_ptr<GameItemList> StockOf(CityIndex city, ShopType shop);
