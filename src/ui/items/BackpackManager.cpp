#include "ui/items/BackpackManager.h"

#include "Button.h"
#include "foundation/CommonTools.h"
#include "foundation/views/SegmentControl.h"
#include "model/GameActor.h"
#include "npc/GameCharacter.h"
#include "state/PartyBag.h"
#include "state/progress/ExpItems.h"
#include "ui/characters/ActorInfoBaseView.h"
#include "ui/characters/BreachView.h"
#include "ui/characters/LevelUpView.h"
#include "ui/items/GamePartyGoldText.h"
#include "ui/items/ItemInfoView.h"
#include "ui/items/ItemSelectView.h"
#include "ui/items/ResolveConfirmView.h"

using namespace stage;

static bool Keeps(int tab, const GameItem& item)
{
    using enum ItemType;
    const ItemType type = item.itemType();
    switch (tab)
    {
    case 1:
        return type == 装备;
    case 2:
        return type == 魂石;
    case 3:
        return type == 药品 || type == 符咒 || type == 丹药 || type == 消耗品;
    case 4:
        return type == 任务物品;
    case 5:
        return type == 材料 || item.CanAsGift();
    default:
        return true;
    }
}

GameItemList BackpackManager::GetItemList(const GameItemList& itemList, int segmentIndex)
{
    GameItemList kept;
    std::ranges::copy_if(itemList, std::back_inserter(kept),
                         [&](const GameItemPtr& item) { return Keeps(segmentIndex, *item); });
    return kept;
}

GameItemList BackpackManager::GetItemList(int segmentIndex)
{
    return GetItemList(GameParty::ItemList(), segmentIndex);
}

void BackpackManager::OnMade()
{
    grid = &Bind<ItemCollectionView>(Owner(), "物品");
    segmentControl = &Bind<SegmentControl>(Owner(), "分类");
    segmentControl->AddButtonsOf(segmentControl->Owner());
    segmentControl->segmentCallback = [this](int)
    {
        grid->ScrollToTop();
        ReloadView();
    };
    Bind<GamePartyGoldText>(Owner(), "银两");
    if (Owner().Search("分解"))
        OnClick(Owner(), "分解", [this] { OnClickResolveBtn(); });
    const auto reload = [this]
    {
        if (Showing())
            ReloadView();
    };
    itemChangeAction = GameParty::itemChangeActions.Add(*this, reload);
}

void BackpackManager::ReloadView()
{
    const int tab = segmentControl->SegmentIndex();
    if (tab < 0 && !segmentControl->segmentButtons.empty())
        ReloadView(0);
    else
        grid->LoadItemCollectionList(GetItemList(tab));
}

void BackpackManager::ReloadView(int index)
{
    const int tabs = static_cast<int>(segmentControl->segmentButtons.size());
    segmentControl->SetSegmentIndex(index >= 0 && index < tabs ? index : 0);
}

void BackpackManager::UseWith(Action<GameItemPtr> use)
{
    grid->mouseDownLeftCallback = [this, use](ItemCell& cell)
    {
        OnClickItem(cell, use);
    };
    grid->mouseDownRightCallback = [use](ItemCell& cell)
    {
        use(cell.gameItem());
    };
    grid->doubleClickCallback = grid->mouseDownRightCallback;
    BindObject(Owner(), "用法").SetActive(!CommonTools::IsMobile());
}

void BackpackManager::Use(const GameItemPtr& item, Action<> worn) const
{
    GameCharacter* character = ActorInfoBaseView::CharacterOf(Owner());
    const bool isPill = std::ranges::count(ExpItems::pills, item->itemIndex) > 0;
    if ((isPill || item->IsBreachStone()) && character->actor()->NeedsBreach())
        return BreachView::ShowView(*character->actor());
    if (isPill)
        return LevelUpView::ShowView(*character->actor(), item->itemIndex);
    item->Use(character,
              [item, worn](bool used)
              {
                  if (used && item->IsEquipment())
                      Run(worn);
              });
}

void BackpackManager::OnClickItem(ItemCell& cell, const Action<GameItemPtr>& use)
{
    const GameItemPtr item = cell.gameItem();
    if (CommonTools::IsMobile() && ItemInfoView::IsShowingFor(cell.Owner()))
        return use(item);
    if (cell.AsksByTooltip())
        return cell.ShowItemInfo(ItemInfoViewType::UseItem, [use, item](const std::string&) { use(item); });
    cell.LockSwitch();
}

void BackpackManager::OnClickResolveBtn()
{
    GameItemList candidates = GameParty::ItemList();
    std::erase_if(candidates, [](const GameItemPtr& item) { return !item->CanResolve(); });
    ItemSelectView::ShowBatchSelectItem(std::move(candidates), ActorInfoBaseView::CharacterOf(Owner()),
                                        [this](GameItemList chosen) { ConfirmResolve(chosen); });
}

void BackpackManager::ConfirmResolve(const GameItemList& items)
{
    if (items.empty())
        return;
    const auto answered = [this, items](bool resolved)
    {
        if (resolved)
            Run(resolveCallback, items);
    };
    ResolveConfirmView::ShowResolveConfirmView(items, answered);
}
