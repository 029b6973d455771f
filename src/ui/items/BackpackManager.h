#pragma once

#include "foundation/Listeners.h"
#include "ui/items/ItemCollectionView.h"

class SegmentControl;

// The party's bag with its tabs, its gold and the button that dismantles. It follows every change of the bag
// while it shows. It sits on the layout "Prefab/UI/物品相关/背包", or on one like it without that button.
class BackpackManager : public stage::Component
{
public:
    // What a tab keeps of a list, in its order: 1 equipment, 2 soul stones, 3 what is used up, 4 things for
    // tasks, 5 materials and presents; any other everything.
    static GameItemList GetItemList(const GameItemList& itemList, int segmentIndex);
    static GameItemList GetItemList(int segmentIndex);

    // On the tab that it is on.
    void ReloadView();
    void ReloadView(int index);
    // Lets the player lock items and use them. With a mouse a click locks and a right click uses; a finger
    // and the keys choose in the tooltip, and a second tap uses.
    void UseWith(Action<GameItemPtr> use);
    // For whom the screen is about. The callback comes when they have put the item on.
    void Use(const GameItemPtr& item, Action<> worn) const;
    // For other callbacks than those.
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
