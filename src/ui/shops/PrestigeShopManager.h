#pragma once

#include "foundation/views/DialogOf.h"
#include "model/GameItem.h"

// A city's prestige hall. There are no baskets: each exchange is asked about and settled on its own.
class PrestigeShopManager : public DialogOf<PrestigeShopManager>
{
public:
    static constexpr const char* layout = "Prefab/UI/商店/声望商店Canvas";

    static void ShowShopView(CityIndex cityIndex);

private:
    void OnMade() override;
    bool OnInput() override;
    void LoadShopItems();
    void ExchangeConfirm(const GameItemPtr& gameItem);

    std::shared_ptr<GameItemList> shopItems;
};
