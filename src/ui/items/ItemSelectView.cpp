#include "ui/items/ItemSelectView.h"

#include "Button.h"
#include "Input.h"
#include "Label.h"
#include "PictureBox.h"
#include "Pointer.h"
#include "ScrollView.h"
#include "foundation/views/ToastManager.h"
#include "story/Deeds.h"
#include "ui/pictures/ItemPlates.h"

#include <algorithm>

using stage::Bind;
using stage::BindObject;

void ItemSelectView::OnMade()
{
    cells = {Bind<stage::ScrollView>(Owner(), "物品").Content(), "Prefab/UI/物品相关/ItemBackground"};
    sureButton = &Bind<stage::Button>(Owner(), "确定");
    sureButton->clicked.Add([this] { OnClickSure(); });
    stage::OnClick(Owner(), "取消", [this] { OnClickCancel(); });
}

void ItemSelectView::ShowSelectItem(GameItemList items, int maxCount, Action<GameItemList> selelctCallback)
{
    ItemSelectView& view = GetHidden();
    view.Show();
    view.itemList = std::move(items);
    view.maxSelectCount = maxCount;
    view.callback = std::move(selelctCallback);
    view.selectedItemList.clear();
    view.Refresh();
    view.Describe(nullptr);
    Bind<stage::ScrollView>(view.Owner(), "物品").SetPosition({0, 1});
}

void ItemSelectView::Refresh()
{
    constexpr std::size_t slots = 48; // that show
    GameItemList shown = itemList;
    shown.resize(std::max(shown.size(), slots));
    cells.Show(shown,
               [this](ItemCell& cell, const GameItemPtr& item)
               {
                   cell.showItem(item, IsSelected(item));
                   cell.mouseDownLeftCallback = [this](ItemCell& clicked)
                   {
                       OnClickItem(clicked.gameItem());
                   };
               });
    // Words alone where there is nothing: over empty slots they are hard to read.
    BindObject(Owner(), "空").SetActive(itemList.empty());
    BindObject(Owner(), "物品").SetActive(!itemList.empty());
    sureButton->SetInteractable(!selectedItemList.empty());
}

bool ItemSelectView::IsSelected(const GameItemPtr& item) const
{
    return std::ranges::count(selectedItemList, item) > 0;
}

void ItemSelectView::OnClickItem(const GameItemPtr& item)
{
    if (IsSelected(item))
        std::erase(selectedItemList, item);
    else if (item->locked)
        ToastManager::ShowToast("该物品已锁定！");
    else if (maxSelectCount == 1)
        selectedItemList = {item};
    else if (static_cast<int>(selectedItemList.size()) < maxSelectCount)
        selectedItemList.push_back(item);
    else
        ToastManager::ShowToast("可选择物品数已达到上限");
    Refresh();
}

void ItemSelectView::Answer(GameItemList choice)
{
    Hide();
    // The callback may ask for the next choice in this same view.
    const auto answer = std::exchange(callback, nullptr);
    Run(answer, std::move(choice));
}

bool ItemSelectView::OnInput()
{
    const stage::Button* at = KeyWalk::At(Owner());
    const ItemCell* cell = at ? at->Owner().Find<ItemCell>() : nullptr;
    // What is chosen already is meant.
    const bool walks = !(cell && IsSelected(cell->gameItem())) || !stage::Input::ActionDown("RVSubmit");
    if (walks && KeyWalk::Step(Owner()))
        return true;
    if (stage::Input::ActionDown("Cancel"))
        OnClickCancel();
    else if (stage::Input::ActionDown("RVSubmit"))
        sureButton->Click();
    return true;
}

GameItemPtr ItemSelectView::Current() const
{
    const stage::PointerTarget* over = stage::Pointer::Over();
    const ItemCell* pointed = over ? over->Owner().FindAbove<ItemCell>() : nullptr;
    const stage::Button* at = KeyWalk::At(Owner());
    if (const ItemCell* cell = at ? at->Owner().Find<ItemCell>() : pointed)
        return cell->gameItem();
    return selectedItemList.empty() ? described : selectedItemList.back();
}

void ItemSelectView::OnFrame()
{
    if (const GameItemPtr item = Current(); item != described)
        Describe(item);
}

void ItemSelectView::Describe(const GameItemPtr& item)
{
    described = item;
    BindObject(Owner(), "详情").SetActive(item != nullptr);
    if (!item)
        return;
    Bind<stage::PictureBox>(Owner(), "详情图标").Show(ItemPlates::PathOf(*item->itemData));
    Bind<stage::Label>(Owner(), "详情名称").SetText(item->ColorName());
    Bind<stage::Label>(Owner(), "详情种类").SetText(item->itemData->GetTypeString());
    Bind<stage::Label>(Owner(), "详情说明").SetText(item->itemData->Description());
}

Reply<GameItemList> Story::Pick(GameItemList items, int most)
{
    const Reply<GameItemList> reply;
    ItemSelectView::ShowSelectItem(std::move(items), most, reply.Answer());
    return reply;
}
