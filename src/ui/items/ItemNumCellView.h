#pragma once

#include "foundation/views/View.h"
#include "ui/items/ItemCell.h"

#include <optional>

// An item and how much of it is wanted.
class ItemNumCell : public stage::Component
{
public:
    void ShowItem(const GameItemPtr& item, const std::string& text);
};

// The items that something costs, each in a cell.
class ItemNumCellView : public stage::Component
{
public:
    // With `showHaveCount` it also shows how many the party has, and returns false if it has too few of any.
    bool LoadItemNumCell(const GameItemList& items, bool showHaveCount);

    // The colour of the numbers, where the layout's own doesn't suit the background.
    std::optional<stage::Color> ink;

private:
    void OnMade() override;
    CellList<ItemNumCell> itemCells;
};
