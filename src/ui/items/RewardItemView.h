#pragma once

#include "foundation/telling/GameRewards.h"
#include "foundation/views/View.h"

// One thing gained: its slot, its name and how many.
class RewardItemView : public stage::Component
{
public:
    void ShowItem(const GameItemPtr& item);
};

// The things gained, then gold and prestige. It sits on a <scroll layout="grid"> and sets its height.
class RewardItemListView : public stage::Component
{
public:
    void ShowItemList(const GameRewards& gameRewards);

private:
    void OnMade() override;
    CellList<RewardItemView> rewardItemViews;
};
