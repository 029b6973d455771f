#pragma once

#include "foundation/views/DialogOf.h"
#include "model/GameItem.h"

class ItemCell;
class ItemCollectionView;
class SegmentControl;

// The bag in battle. The player picks one item to use, or drags items onto the quick slots.
class BattleBackpack : public DialogOf<BattleBackpack>
{
public:
    static constexpr const char* layout = "Prefab/UI/战斗界面/战斗背包";

    // Opens it on its first tab, with nothing selected. It offers all these items, so both callbacks may get
    // one that can't be used in battle.
    void SelectItem(GameItemList items);
    static void Close();

    // Hears the item that was confirmed; nothing is told if there is none.
    Action<const GameItemPtr&> selelctCallback;
    // Hears an item and where it was dropped, in pixels of the window.
    Action<const GameItem&, stage::Vec2> dragEndCallback;

private:
    void OnMade() override;
    bool OnInput() override;
    void OnPress(ItemCell& cell);
    void OnClickItem(const GameItemPtr& item);
    // Confirms an item at once: after a double click, or when submit is pressed on the selected one.
    void Use(const GameItemPtr& item);
    void OnClickSure();
    bool IsSelected(const GameItemPtr& item) const;

    SegmentControl* segmentControl = nullptr;
    ItemCollectionView* collectionView = nullptr;
    GameItemList itemList;
};
