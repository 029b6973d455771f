#pragma once

#include "foundation/views/View.h"
#include "ui/items/ItemAddCell.h"

// A count chooser for each of some stacks of books.
class ItemAddCellView : public stage::Component
{
public:
    // All counts begin at 0; the callback comes after every change of one.
    void LoadItemNumCell(const GameItemList& items, const Action<>& callback);
    // Each kind with the count that is chosen, also where that is 0.
    GameItemList Chosen() const;
    // While it is set, more is refused.
    void SetExpFull(bool full);

private:
    void OnMade() override;
    CellList<ItemAddCell> itemCells;
};
