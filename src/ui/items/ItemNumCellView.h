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

// What something takes, piece by piece.
class ItemNumCellView : public stage::Component
{
public:
    // With what the party has of each, if wanted; then false if anything is short.
    bool LoadItemNumCell(const GameItemList& items, bool showHaveCount);

    // Of the numbers, where the ground is not paper.
    std::optional<stage::Color> ink;

private:
    void OnMade() override;
    CellList<ItemNumCell> itemCells;
};
