#include "ui/run/TrialInheritView.h"

#include "Templates.h"
#include "ui/run/TrialRewardItem.h"

void TrialInheritView::ShowItem(const GameItemPtr& item)
{
    shown = item;
    stage::BindObject(Owner(), "空位").SetActive(!item);
    auto& trialRewardItem = stage::Bind<TrialRewardItem>(Owner(), "牌");
    trialRewardItem.Owner().SetActive(item != nullptr);
    if (item)
        trialRewardItem.ShowItemInfo(*item);
}
