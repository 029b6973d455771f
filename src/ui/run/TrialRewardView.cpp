#include "ui/run/TrialRewardView.h"

#include "ui/run/TrialRewardCell.h"

void TrialRewardView::OnMade()
{
    trialRewardCells = {Owner(), "Prefab/UI/翻牌奖励/试炼奖励Cell"};
}

void TrialRewardView::ShowItems(const GameItemList& items, const GameItemPtr& marked)
{
    shown = items;
    trialRewardCells.Show(shown,
                          [&](TrialRewardCell& cell, const GameItemPtr& item)
                          {
                              cell.ShowItem(item, item == marked);
                              if (!cell.callback)
                                  cell.callback = std::bind_front(&TrialRewardView::Mark, this);
                          });
}

void TrialRewardView::Mark(const GameItemPtr& item, bool selected)
{
    Run(callback, item, selected);
    ShowItems(shown, selected ? item : nullptr);
}
