#pragma once

#include "Box.h"
#include "foundation/views/View.h"
#include "ui/items/ItemCell.h"

namespace stage
{
class ScrollView;
}

// A scrolling grid of items, filled up with empty slots. It sits on a <scroll layout="grid"> and takes its
// cell size, spacing, padding and columns from there. However long the list, it has cells only for the
// visible rows and one more at each end, and reuses them when it scrolls: so hold on to items, never to
// cells.
class ItemCollectionView : public stage::Component
{
public:
    // Stays scrolled as far as it is.
    void LoadItemCollectionList(GameItemList itemCollections);
    const GameItemList& ItemCollectionList() const { return itemCollectionList; }
    // Draws the items anew; changes of the fields below show from then on.
    void Refresh();
    void ScrollToTop();
    // nullptr if there is no cell for that place of the list just now.
    ItemCell* CellAt(std::size_t index) const;
    // The first press of an arrow key goes to this item, or else to the last, if there is any.
    void BeginKeysHere(std::size_t index = 0) const;
    // A left or right click chooses an item. By touch or keys, the tooltip with these buttons opens first,
    // unless they are Null.
    void ChooseWith(ItemInfoViewType buttons, Action<GameItemPtr> choose);

    ItemCellType cellType = ItemCellType::Backpack;
    const char* emptyFrame = nullptr; // as that of a cell
    GameItemList selectedItemList;
    // As those of a cell. Without a left callback a tap opens the item's tooltip.
    Action<ItemCell&> mouseDownLeftCallback, mouseDownRightCallback, doubleClickCallback;
    Action<ItemCell&, stage::Vec2> dragEndCallback;

private:
    void OnMade() override;
    void OnLateFrame() override;
    void Measure();
    void ShowRows();
    void ShowCell(std::size_t index);

    stage::ScrollView* scrollView = nullptr;
    stage::Vec2 cellSize, pitch, opening;
    stage::Margins padding;
    std::size_t fixedColumns = 0, columns = 1, rows = 0;

    GameItemList itemCollectionList;
    CellList<ItemCell> itemCellList;
    // For each cell the index of the item that it shows. Item i always belongs to cell i % places.size().
    std::vector<std::size_t> places;
};
