#include "ui/shops/ShopManager.h"

#include "Button.h"
#include "Input.h"
#include "config/GameConfig.h"
#include "config/names/ShopType.h"
#include "config/names/VariableIndex.h"
#include "foundation/CommonTools.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/ToastManager.h"
#include "state/GameData.h"
#include "state/GamePartyData.h"
#include "state/PartyBag.h"
#include "state/PartyPurse.h"
#include "state/PartyRecord.h"
#include "state/PartyTime.h"
#include "ui/items/BackpackManager.h"
#include "ui/items/ItemInfoView.h"
#include "ui/items/ItemSelectView.h"
#include "ui/shops/NumberInputManager.h"

using namespace stage;

std::shared_ptr<GameItemList> StockOf(CityIndex city, ShopType shop)
{
    GamePartyData& party = *GameParty::partyData;
    GamePartyData::Shops& shops = shop == ShopType::酒楼     ? party.shopItemDicTavern
                                  : shop == ShopType::药店   ? party.shopItemDicChemists
                                  : shop == ShopType::声望阁 ? party.shopItemDicPrestige
                                                             : party.shopItemDicGrocery;
    const auto stored = shops.find(city);
    if (stored == shops.end())
        return std::make_shared<GameItemList>();
    return {GameParty::partyData, &stored->second};
}

// The same names as on the shops' signs in the cities.
static const char* TitleOf(ShopType type)
{
    switch (type)
    {
    case ShopType::杂货店:
        return "杂货铺";
    case ShopType::药店:
        return "药铺";
    case ShopType::酒楼:
        return "酒楼";
    default:
        return "货摊";
    }
}

void ShopManager::OnMade()
{
    shopItemManager = &Bind<ItemCollectionView>(Owner(), "货架");
    buyItemManager = &Bind<ItemCollectionView>(Owner(), "买入");
    sellItemManager = &Bind<ItemCollectionView>(Owner(), "卖出");
    backpack = &Bind<BackpackManager>(Owner(), "行囊");
    WireGrids();
    OnClick(Owner(), "成交", [this] { Complete(); });
    OnClick(Owner(), "批量出售", [this] { BatchSell(); });
    OnClick(Owner(), "关闭", [this] { HideView(); });
}

void ShopManager::WireGrids()
{
    using enum ItemInfoViewType;
    ItemCollectionView& bag = backpack->collectionView();
    shopItemManager->cellType = ItemCellType::Trade;
    shopItemManager->emptyFrame = "虚位";
    buyItemManager->emptyFrame = sellItemManager->emptyFrame = "纸格";
    bag.cellType = ItemCellType::Sale;
    shopItemManager->ChooseWith(BuyItem, [this](GameItemPtr item) { Buy(item); });
    bag.ChooseWith(SellItem, [this](GameItemPtr item) { Sell(item); });
    buyItemManager->ChooseWith(Null, [this](GameItemPtr item) { trade->TakeBackPurchase(item); });
    sellItemManager->ChooseWith(Null, [this](GameItemPtr item) { trade->TakeBackSale(item); });
}

void ShopManager::ShowShopView(CityIndex cityIndex, ShopType shopType)
{
    const ShopType kept = shopType == ShopType::声望阁 ? ShopType::杂货店 : shopType;
    GetHidden().ReloadView(StockOf(cityIndex, kept), kept);
}

void ShopManager::ShowShopView(std::shared_ptr<GameItemList> gameItems, Action<> left)
{
    ShopManager& shop = GetHidden();
    shop.leftCallback = std::move(left);
    shop.ReloadView(std::move(gameItems), ShopType::其他交易);
}

void ShopManager::ReloadView(std::shared_ptr<GameItemList> shopItemList, ShopType type)
{
    Show();
    trade.emplace(std::move(shopItemList));
    trade->changed = [this]
    {
        ShowTrade();
    };
    Bind<Label>(Owner(), "店名").SetText(TitleOf(type));
    Label& refreshTimeText = Bind<Label>(Owner(), "刷新");
    refreshTimeText.Owner().SetActive(type != ShopType::其他交易);
    refreshTimeText.SetText(std::to_string(GameParty::GetShopRefreshDays()) + "天后刷新");
    shopItemManager->ScrollToTop();
    backpack->ReloadView(0);
    ShowTrade();
    shopItemManager->BeginKeysHere();
}

void ShopManager::ShowTrade()
{
    shopItemManager->LoadItemCollectionList(trade->ShopItems());
    buyItemManager->LoadItemCollectionList(trade->BuyItems());
    sellItemManager->LoadItemCollectionList(trade->SellItems());
    backpack->ReloadView();
    ShowTotals();
}

void ShopManager::ShowTotals()
{
    const auto withSign = [](std::int64_t value)
    {
        return (value > 0 ? "+" : "") + std::to_string(value);
    };
    const std::int64_t expense = trade->ExpendValue(), income = trade->IncomeValue();
    Bind<Label>(Owner(), "支出").SetText(withSign(-expense));
    Bind<Label>(Owner(), "收入").SetText(withSign(income));
    const std::string total = withSign(income - expense);
    const bool affordable = GameParty::Gold() + income >= expense;
    Bind<Label>(Owner(), "合计")
        .SetText(affordable ? total : CommonTools::GetColorTextString(GameConfig::NotEnoughColor, total));
}

void ShopManager::Buy(const GameItemPtr& item)
{
    NumberInputManager::showNumberInput(item, NumberInputType::Gold, true,
                                        [this](GameItemPtr chosen) { trade->Buy(chosen); });
}

void ShopManager::Sell(const GameItemPtr& item)
{
    if (Trade::CanSell(*item))
        NumberInputManager::showNumberInput(item, NumberInputType::Gold, false,
                                            [this](GameItemPtr chosen) { trade->Sell({chosen}); });
}

void ShopManager::BatchSell()
{
    const auto pick = [shop = Handle<ShopManager>(this)]
    {
        if (!shop)
            return;
        GameData::SetVariable(VariableIndex::装备售卖提示, 1);
        ItemSelectView::ShowBatchSelectItem(GameParty::GetItemList(std::mem_fn(&ItemData::salability)),
                                            nullptr,
                                            [shop](GameItemList chosen) { shop->trade->Sell(chosen); });
    };
    if (GameData::GetVariable(VariableIndex::装备售卖提示) != 0)
        return pick();
    AlertViewManager::ShowAlertView("提示", "装备和魂石分解的材料价值大于出售价值，建议将其分解而不是出售。",
                                    "确定", pick);
}

// Asks the player before a piece of myth is sold, since that brings next to no gold.
void ShopManager::Complete()
{
    const auto deal = [shop = Handle<ShopManager>(this)]
    {
        if (shop)
            shop->trade->Complete();
    };
    if (std::ranges::any_of(trade->SellItems(), [](const GameItemPtr& item) { return item->IsMyth(); }))
        AlertViewManager::ShowAlertView("提示", "要卖的东西里有神话装备，确定成交？", "确定", deal, "取消");
    else
        deal();
}

void ShopManager::HideView()
{
    // Players who have confirmed a number may believe that the items are bought.
    if (!trade->BuyItems().empty() || !trade->SellItems().empty())
        ToastManager::ShowToast("没点「完成交易」，买卖不作数，东西都放回原处了！");
    const Action<> left = std::exchange(leftCallback, nullptr);
    Hide();
    Run(left);
}

bool ShopManager::TakeAsRead()
{
    const bool isAwaited = leftCallback != nullptr;
    if (isAwaited)
        HideView();
    return isAwaited;
}

void ShopManager::OnClosed()
{
    if (!trade)
        return;
    trade->changed = nullptr;
    trade->Cancel();
}

bool ShopManager::OnInput()
{
    if (KeyWalk::Step(Owner()))
        return true;
    if (Input::ActionDown("Cancel"))
        HideView();
    else if (Input::ActionDown("RVSubmit"))
        Complete();
    return true;
}
