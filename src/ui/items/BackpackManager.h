#pragma once

#include "foundation/Listeners.h"
#include "ui/items/ItemCollectionView.h"

class SegmentControl;

// The party's bag with its tabs, its gold and the button that dismantles. It follows the changes of the bag
// while it shows. It sits on the layout "Prefab/UI/物品相关/背包", or on one like it without that button.
class BackpackManager : public stage::Component
{
public:
    // The items of a list that a tab shows, in the same order: 1 equipment, 2 soul stones, 3 consumables, 4
    // things for tasks, 5 materials and presents; any other tab shows all.
    static GameItemList GetItemList(const GameItemList& itemList, int segmentIndex);
    static GameItemList GetItemList(int segmentIndex);

    // Keeps the selected tab.
    void ReloadView();
    void ReloadView(int index);
    // Lets the player lock items and use them. With a mouse, a click locks and a right click uses. By touch
    // or keys the player chooses in the tooltip, and a second tap uses.
    void UseWith(Action<GameItemPtr> use);
    // Uses the item for the screen's character. `worn` runs if they have put it on.
    void Use(const GameItemPtr& item, Action<> worn) const;
    // The grid, for other callbacks than those that UseWith sets.
    ItemCollectionView& collectionView() const { return *grid; }

    // With what has been dismantled.
    Action<const GameItemList&> resolveCallback;

private:
    void OnMade() override;
    void OnClickItem(ItemCell& cell, const Action<GameItemPtr>& use);
    void OnClickResolveBtn();
    void ConfirmResolve(const GameItemList& items);

    SegmentControl* segmentControl = nullptr;
    ItemCollectionView* grid = nullptr;
    Listeners<>::Listening itemChangeAction;
};
