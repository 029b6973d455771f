#include "ui/items/ItemAddCellView.h"

void ItemAddCellView::OnMade()
{
    itemCells = {Owner(), "Prefab/UI/物品相关/ItemAddCell"};
}

void ItemAddCellView::LoadItemNumCell(const GameItemList& items, const Action<>& callback)
{
    itemCells.Show(items, [&](ItemAddCell& cell, const GameItemPtr& item) { cell.ShowItem(item, callback); });
}

GameItemList ItemAddCellView::Chosen() const
{
    GameItemList chosen;
    for (const ItemAddCell* cell : itemCells.All())
        if (cell->Owner().Active())
            chosen.push_back(cell->Chosen());
    return chosen;
}

void ItemAddCellView::SetExpFull(bool full)
{
    for (ItemAddCell* cell : itemCells.All())
        cell->flagExpFull = full;
}
