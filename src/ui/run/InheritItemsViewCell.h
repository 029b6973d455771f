#pragma once

#include "foundation/views/View.h"
#include "ui/run/InheritToggleCell.h"

class InheritItemCell;

// A pack of materials.
class InheritItemsViewCell : public InheritToggleCell
{
    void OnMade() override;
    void ShowOffer(const InheritObject& offer) override;

    CellList<InheritItemCell> itemCellList;
};
