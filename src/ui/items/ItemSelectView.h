#pragma once

#include "foundation/views/KeyWalk.h"
#include "foundation/views/View.h"
#include "ui/items/ItemCell.h"

namespace stage
{
class Button;
}

// Asks the player to choose among some items: a present, what a task wants. The callback hears
// the choice; it is empty if they think better of it.
class ItemSelectView : public ViewOf<ItemSelectView>
{
public:
    static constexpr const char* layout = "Prefab/UI/物品相关/物品选择";
    static constexpr bool lasting = false;

    static void ShowSelectItem(GameItemList items, int maxCount, Action<GameItemList> selelctCallback);

private:
    void OnMade() override;
    void OnFrame() override;
    void OnOpened() override { KeyWalk::Begin(); }
    bool OnInput() override;
    void Refresh();
    void OnClickItem(const GameItemPtr& item);
    void OnClickSure() { Answer(selectedItemList); }
    void OnClickCancel() { Answer({}); }
    void Answer(GameItemList choice);
    bool IsSelected(const GameItemPtr& item) const;
    // The one that the player looks at.
    GameItemPtr Current() const;
    void Describe(const GameItemPtr& item);

    CellList<ItemCell> cells;
    stage::Button* sureButton = nullptr;
    GameItemList itemList, selectedItemList;
    GameItemPtr described;
    int maxSelectCount = 1;
    Action<GameItemList> callback;
};
