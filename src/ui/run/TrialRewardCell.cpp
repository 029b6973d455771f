#include "ui/run/TrialRewardCell.h"

#include "Button.h"
#include "Label.h"
#include "Templates.h"
#include "ui/run/TrialRewardItem.h"

using namespace stage;

void TrialRewardCell::OnMade()
{
    OnClick(Owner(), "继承", [this] { Run(callback, GameItemPtr(gameItem), !isSelected); });
}

void TrialRewardCell::ShowItem(const GameItemPtr& item, bool selected)
{
    gameItem = item;
    isSelected = selected;
    Bind<TrialRewardItem>(Owner(), "牌").ShowItemInfo(*item);
    Bind<Label>(BindObject(Owner(), "继承"), "Text").SetText(selected ? "取消继承" : "选择继承");
}
