#include "ui/items/ItemSelectView.h"

#include "Button.h"
#include "Canvas.h"
#include "Input.h"
#include "Pointer.h"
#include "foundation/CommonTools.h"
#include "foundation/views/SegmentControl.h"
#include "foundation/views/ToastManager.h"
#include "state/BatchSelectData.h"
#include "story/Deeds.h"
#include "ui/characters/ActorInfoBaseView.h"
#include "ui/items/BackpackManager.h"
#include "ui/items/BatchSelectView.h"
#include "ui/items/ItemInfoView.h"
#include "ui/items/TooltipKeepOut.h"

#include <set>

using namespace stage;

static constexpr int noLimit = std::numeric_limits<int>::max();

void ItemSelectView::OnMade()
{
    collectionView = &Bind<ItemCollectionView>(Owner(), "物品");
    collectionView->cellType = ItemCellType::ItemSelect;
    collectionView->mouseDownLeftCallback = [this](ItemCell& cell)
    {
        OnClickCell(cell);
    };
    collectionView->doubleClickCallback = [this](ItemCell& cell)
    {
        OnClickItem(cell.gameItem());
    };
    segmentControl = &Bind<SegmentControl>(Owner(), "分类");
    segmentControl->AddButtonsOf(segmentControl->Owner());
    segmentControl->segmentCallback = [this](int tab)
    {
        ShowTab(tab);
    };

    BatchSelectView& batch = Bind<BatchSelectView>(Owner(), "批量");
    batch.selectCallback = [this](const BatchSelectData& rule)
    {
        SelectBy(rule);
    };
    batch.unselectCallback = [this]
    {
        collectionView->selectedItemList.clear();
        ShowSelection();
    };
    OnClick(Owner(), "确定", [this] { Answer(collectionView->selectedItemList); });
    OnClick(Owner(), "取消", [this] { Answer({}); });
    Owner().Get<Canvas>().pressedBeneath = [this]
    {
        Answer({});
    };
}

ItemSelectView& ItemSelectView::Open(GameItemList items, int maxCount, GameCharacter* character,
                                     Action<GameItemList> selelctCallback, const std::string& title)
{
    ItemSelectView& view = GetHidden();
    view.Show();
    view.Owner().Get<ActorInfoBaseView>().SetCurrentCharacter(character);
    view.LieBesidePaper(character && maxCount == 1);
    Bind<Label>(view.Owner(), "题").SetText(title);
    const bool isSameQuestion = maxCount == view.maxSelectCount && !items.empty() && !view.itemList.empty() &&
                                items.front() == view.itemList.front();
    if (!isSameQuestion)
        view.lastChoice.reset();
    view.itemList = std::move(items);
    view.maxSelectCount = maxCount;
    view.canSelectLockItem = false;
    view.callback = std::move(selelctCallback);
    view.collectionView->selectedItemList.clear();
    BindObject(view.Owner(), "批量").SetActive(false);
    view.segmentControl->SetSegmentIndex(0, true);
    KeyWalk::BeginAt(Bind<Button>(view.Owner(), "取消"));
    view.collectionView->BeginKeysHere(view.lastChoice.value_or(0));
    return view;
}

void ItemSelectView::ShowSelectItem(GameItemList items, int maxCount, Action<GameItemList> selelctCallback)
{
    Open(std::move(items), maxCount, nullptr, std::move(selelctCallback));
}

void ItemSelectView::ShowSelectItem(GameItemList items, bool canSelectLockItem, GameCharacter* character,
                                    Action<GameItemList> selelctCallback, const std::string& title)
{
    Open(std::move(items), 1, character, std::move(selelctCallback), title).canSelectLockItem =
        canSelectLockItem;
}

void ItemSelectView::ShowBatchSelectItem(GameItemList items, GameCharacter* character,
                                         Action<GameItemList> selelctCallback)
{
    ItemSelectView& view = Open(std::move(items), noLimit, character, std::move(selelctCallback));
    Bind<BatchSelectView>(view.Owner(), "批量").ShowView();
}

void ItemSelectView::LieBesidePaper(bool beside)
{
    BindObject(Owner(), "满幕").SetActive(!beside);
    BindObject(Owner(), "侧幕").SetActive(beside);
    Owner().Get<Canvas>().modal = !beside;
    Owner().Get<TooltipKeepOut>().spared = beside ? &Bind<Box>(Owner(), "人物纸") : nullptr;
    const Box& place = Bind<Box>(Owner(), beside ? "靠边" : "居中");
    Bind<Box>(Owner(), "挑选").SetSize(place.Size());
    BindObject(Owner(), "窗").position = place.Owner().position;
}

void ItemSelectView::ShowTab(int tab)
{
    // The last choice has no cell if the player has scrolled away from it.
    if (tab != 0 || !lastChoice || !collectionView->CellAt(*lastChoice))
    {
        lastChoice.reset();
        collectionView->ScrollToTop();
    }
    collectionView->LoadItemCollectionList(BackpackManager::GetItemList(itemList, tab));
    // An empty tab shows only a text, which would be hard to read over empty slots.
    const bool nothing = collectionView->ItemCollectionList().empty();
    BindObject(Owner(), "空").SetActive(nothing);
    collectionView->Owner().SetActive(!nothing);
    ShowSelection();
}

void ItemSelectView::ShowSelection()
{
    collectionView->Refresh();
    const std::size_t count = collectionView->selectedItemList.size();
    const std::string limit = maxSelectCount == noLimit ? "" : "/" + std::to_string(maxSelectCount);
    Bind<Label>(Owner(), "已选数")
        .SetText(maxSelectCount == 1 ? "" : "已选 " + std::to_string(count) + limit);
    Bind<Button>(Owner(), "确定").SetInteractable(count > 0);
}

bool ItemSelectView::IsSelected(const GameItemPtr& item) const
{
    return std::ranges::count(collectionView->selectedItemList, item) > 0;
}

void ItemSelectView::OnClickCell(ItemCell& cell)
{
    const GameItemPtr item = cell.gameItem();
    if (!CommonTools::IsMobile())
    {
        Pointer::IgnoreUntilSeen(cell.Owner()); // a double click must not take the choice back
        return OnClickItem(item);
    }
    cell.ShowItemInfo(IsSelected(item) ? ItemInfoViewType::UnselectItem : ItemInfoViewType::SelectItem,
                      [this, item](const std::string&) { OnClickItem(item); });
}

void ItemSelectView::OnClickItem(const GameItemPtr& item)
{
    GameItemList& selected = collectionView->selectedItemList;
    if (IsSelected(item))
        std::erase(selected, item);
    else if (item->locked && !canSelectLockItem)
        ToastManager::ShowToast("该物品已锁定！");
    else if (maxSelectCount == 1)
        selected = {item};
    else if (std::ssize(selected) < maxSelectCount)
        selected.push_back(item);
    else
        ToastManager::ShowToast("可选择物品数已达到上限");
    ShowSelection();
}

void ItemSelectView::SelectBy(const BatchSelectData& rule)
{
    GameItemList& selected = collectionView->selectedItemList;
    const std::set<GameItemPtr> before(selected.begin(), selected.end());
    for (const GameItemPtr& item : itemList)
        if (rule.CheckItemSelect(*item) && !before.contains(item))
            selected.push_back(item);
    const auto isTheirWork = [](const GameItemPtr& item)
    {
        return item->strengthenLevel > 0 || item->claspMasterIndex != none<CharacterIndex> ||
               item->extraValue > 0;
    };
    if (std::ranges::any_of(selected, isTheirWork))
        ToastManager::ShowToast("选中的装备里有强化过、认过主或杀敌养成的！");
    ShowSelection();
}

void ItemSelectView::Answer(GameItemList choice)
{
    if (!choice.empty() && segmentControl->SegmentIndex() == 0)
        lastChoice = static_cast<std::size_t>(std::ranges::find(itemList, choice.front()) - itemList.begin());
    Hide();
    // The callback may ask for the next choice in this same view.
    const auto answer = std::exchange(callback, nullptr);
    Run(answer, std::move(choice));
}

bool ItemSelectView::OnInput()
{
    // Submit on an item that is already chosen confirms the choice, unless any number can be chosen.
    const Button* at = KeyWalk::At(Owner());
    const ItemCell* cell = at ? at->Owner().Find<ItemCell>() : nullptr;
    if (cell && IsSelected(cell->gameItem()) && maxSelectCount != noLimit && Input::ActionDown("RVSubmit"))
        Bind<Button>(Owner(), "确定").Click();
    else
        HearDialogKeys(Owner());
    return true;
}

Reply<GameItemList> Story::Pick(GameItemList items, int most)
{
    const Reply<GameItemList> reply;
    ItemSelectView::ShowSelectItem(std::move(items), most, reply.Answer());
    return reply;
}
