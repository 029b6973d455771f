#pragma once

#include "foundation/views/View.h"
#include "ui/items/ItemCell.h"

// The pills that somebody has taken, a cell for each kind. If there are many, only the first show until the
// player unfolds the rest.
class PelletView : public stage::Component
{
public:
    // Without any it hides.
    void ShowPelletList(const GameItemList& gameItems);

private:
    void OnMade() override;
    void OnHidden() override { extraFlag = false; }
    void ShowCells();

    static constexpr std::size_t maxColumn = 8;
    bool extraFlag = false; // unfolded
    GameItemList pelletList;
    CellList<ItemCell> pelletCells;
};
