#include "ui/shops/PrestigeShopManager.h"

#include "Button.h"
#include "Input.h"
#include "config/GameConfig.h"
#include "config/names/ShopType.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/ToastManager.h"
#include "state/PartyBag.h"
#include "state/PartyPurse.h"
#include "state/PartyTime.h"
#include "ui/items/BackpackManager.h"
#include "ui/items/ItemInfoView.h"
#include "ui/shops/NumberInputManager.h"
#include "ui/shops/ShopManager.h"

using namespace stage;

void PrestigeShopManager::OnMade()
{
    const auto choose = [this](GameItemPtr item)
    {
        NumberInputManager::showNumberInput(item, NumberInputType::Prestige, true,
                                            [this](GameItemPtr chosen) { ExchangeConfirm(chosen); });
    };
    ItemCollectionView& stock = Bind<ItemCollectionView>(Owner(), "货架");
    stock.cellType = ItemCellType::Prestige;
    stock.emptyFrame = "虚位";
    stock.ChooseWith(ItemInfoViewType::BuyItem, choose);
    OnClick(Owner(), "关闭", [this] { Hide(); });
}

void PrestigeShopManager::ShowShopView(CityIndex cityIndex)
{
    PrestigeShopManager& hall = GetHidden();
    hall.Show();
    hall.shopItems = StockOf(cityIndex, ShopType::声望阁);
    hall.LoadShopItems();
    Bind<BackpackManager>(hall.Owner(), "行囊").ReloadView(0);
    ItemCollectionView& stock = Bind<ItemCollectionView>(hall.Owner(), "货架");
    stock.ScrollToTop();
    stock.BeginKeysHere();
}

void PrestigeShopManager::LoadShopItems()
{
    Bind<ItemCollectionView>(Owner(), "货架").LoadItemCollectionList(*shopItems);
    Bind<Label>(Owner(), "声望").SetText(std::to_string(GameParty::Prestige()));
    Bind<Label>(Owner(), "刷新")
        .SetText(std::to_string(GameParty::GetPrestigeShopRefreshDays()) + "天后刷新");
}

void PrestigeShopManager::ExchangeConfirm(const GameItemPtr& gameItem)
{
    const std::int64_t cost = std::int64_t{gameItem->GetPrestigePrice()} * gameItem->count;
    if (GameParty::Prestige() < cost)
        return ToastManager::ShowToast("声望不够，无法兑换！");
    const auto exchange = [hall = Handle<PrestigeShopManager>(this), gameItem, cost]
    {
        if (!hall)
            return;
        GameItem::LoseItem(*hall->shopItems, gameItem);
        GameParty::GainItem(gameItem);
        GameParty::GainPrestige(-static_cast<int>(cost));
        hall->LoadShopItems();
    };
    AlertViewManager::ShowAlertView("",
                                    "兑换" + gameItem->ColorName() + "x" + std::to_string(gameItem->count) +
                                        "将花费" + std::to_string(cost) + GameConfig::prestigeUnit +
                                        "，确定兑换吗？",
                                    "确定", exchange, "取消");
}

bool PrestigeShopManager::OnInput()
{
    return HideOrWalk(Input::ActionDown("Cancel"));
}
