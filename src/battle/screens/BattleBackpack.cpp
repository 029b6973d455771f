#include "battle/screens/BattleBackpack.h"

#include "Button.h"
#include "Pointer.h"
#include "config/names/ShortcutType.h"
#include "foundation/CommonTools.h"
#include "foundation/views/Hover.h"
#include "foundation/views/SegmentControl.h"
#include "ui/items/BackpackManager.h"
#include "ui/items/ItemCell.h"
#include "ui/items/ItemCollectionView.h"
#include "ui/items/ItemInfoView.h"

using namespace stage;

void BattleBackpack::OnMade()
{
    collectionView = &Bind<ItemCollectionView>(Owner(), "物品");
    collectionView->cellType = ItemCellType::ItemSelect;
    collectionView->mouseDownLeftCallback = [this](ItemCell& cell)
    {
        OnPress(cell);
    };
    collectionView->doubleClickCallback = [this](ItemCell& cell)
    {
        OnClickItem(cell.gameItem());
    };
    collectionView->dragEndCallback = [this](ItemCell& cell, Vec2 point)
    {
        Run(dragEndCallback, *cell.gameItem(), point);
    };

    segmentControl = &Bind<SegmentControl>(Owner(), "页签");
    segmentControl->AddButtonsOf(segmentControl->Owner());
    segmentControl->segmentCallback = [this](int tab)
    {
        collectionView->LoadItemCollectionList(BackpackManager::GetItemList(itemList, tab));
        collectionView->ScrollToTop();
    };
    OnClick(Owner(), "确定", [this] { OnClickSure(); });
    OnClick(Owner(), "取消", [this] { Hide(); });
}

// The key that opens it closes it too.
bool BattleBackpack::OnInput()
{
    if (!ShortcutKeyManager::CheckKeysDown(ShortcutType::BattleBackpack))
        return DialogOf::OnInput();
    Hide();
    return true;
}

void BattleBackpack::SelectItem(GameItemList items)
{
    itemList = std::move(items);
    // What is of use here comes first.
    std::ranges::stable_partition(itemList, &GameItem::CanUse);
    collectionView->selectedItemList.clear();
    Show();
    segmentControl->SetSegmentIndex(0);
    collectionView->BeginKeysHere();
}

void BattleBackpack::Close()
{
    if (BattleBackpack* backpack = Newest())
        backpack->Hide();
}

bool BattleBackpack::IsSelected(const GameItemPtr& item) const
{
    return collectionView->selectedItemList == GameItemList{item};
}

void BattleBackpack::OnPress(ItemCell& cell)
{
    const GameItemPtr item = cell.gameItem();
    const bool again = IsSelected(item) && cell.Owner().Get<Hover>().UnderKeys();
    if (again || Pointer::ClicksTwice())
        return Use(item);
    if (!CommonTools::IsMobile())
        return OnClickItem(item);
    cell.ShowItemInfo(IsSelected(item) ? ItemInfoViewType::UnselectItem : ItemInfoViewType::SelectItem,
                      [this, item](const std::string&) { OnClickItem(item); });
}

void BattleBackpack::OnClickItem(const GameItemPtr& item)
{
    collectionView->selectedItemList = IsSelected(item) ? GameItemList{} : GameItemList{item};
    collectionView->Refresh();
}

void BattleBackpack::Use(const GameItemPtr& item)
{
    collectionView->selectedItemList = {item};
    OnClickSure();
}

void BattleBackpack::OnClickSure()
{
    Hide();
    if (!collectionView->selectedItemList.empty())
        Run(selelctCallback, collectionView->selectedItemList.front());
}
