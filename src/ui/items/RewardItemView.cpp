#include "ui/items/RewardItemView.h"

#include "Grid.h"
#include "Label.h"
#include "ScrollView.h"
#include "config/names/ItemIndex.h"
#include "foundation/effects/Growing.h"
#include "foundation/telling/EventDisplayView.h"
#include "model/GameItem.h"
#include "ui/items/ItemCell.h"

#include <algorithm>

void RewardItemView::ShowItem(const GameItemPtr& item)
{
    // The number stands beside the slot, not in it; an independent piece needs none.
    stage::Bind<ItemCell>(Owner(), "格子").showItem(item);
    stage::Bind<stage::Label>(Owner(), "数量").SetText("");
    const std::string number = item->itemData->independent ? "" : "x" + std::to_string(item->count);
    stage::Bind<stage::Label>(Owner(), "名称").SetText(item->ColorName() + number);
}

void RewardItemListView::OnMade()
{
    rewardItemViews = {Owner(), "Prefab/UI/事件奖励/RewardItemView"};
}

void RewardItemListView::ShowItemList(const GameRewards& gameRewards)
{
    std::vector<GameItemPtr> items = gameRewards.items;
    if (gameRewards.gold != 0)
        items.push_back(MakeItem(ItemIndex::金钱, gameRewards.gold));
    if (gameRewards.prestige != 0)
        items.push_back(MakeItem(ItemIndex::声望, gameRewards.prestige));
    rewardItemViews.Show(items, [](RewardItemView& cell, const GameItemPtr& item) { cell.ShowItem(item); });

    // As high as its rows, up to the three that fit.
    const stage::Grid& grid = Owner().Get<stage::ScrollView>().Content().Get<stage::Grid>();
    const auto rows = static_cast<float>(std::clamp<std::size_t>((items.size() + 1) / 2, 1, 3));
    Owner().Get<stage::Box>().SetLength(stage::Axis::Down,
                                        rows * (grid.cell.y + grid.spacing.y) - grid.spacing.y);
}

void EventDisplayView::ListRewards(const GameRewards& rewards)
{
    scrollView->Get<RewardItemListView>().ShowItemList(rewards);
    GrowInTurn(scrollView->Get<stage::ScrollView>().Content());

    // A single reward stands in the middle.
    const bool single = rewards.items.size() + (rewards.gold != 0) + (rewards.prestige != 0) == 1;
    scrollView->Get<stage::ScrollView>().Content().Get<stage::Grid>().columns = single ? 1 : 2;
}
