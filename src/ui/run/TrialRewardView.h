#pragma once

#include "foundation/views/View.h"
#include "model/GameItem.h"

class TrialRewardCell;

// The rewards of a trial side by side. One of them at most is marked.
class TrialRewardView : public stage::Component
{
public:
    // Null marks none.
    void ShowItems(const GameItemList& items, const GameItemPtr& marked = nullptr);

    // With the item, and whether the player has marked it or taken the mark back.
    Action<const GameItemPtr&, bool> callback;

private:
    void OnMade() override;
    void Mark(const GameItemPtr& item, bool selected);

    GameItemList shown;
    CellList<TrialRewardCell> trialRewardCells;
};
