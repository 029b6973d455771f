#include "ui/items/RewardShowCanvas.h"

#include "Layout.h"
#include "Time.h"
#include "config/names/ItemIndex.h"
#include "foundation/effects/PoolManager.h"
#include "foundation/views/ToastManager.h"
#include "state/PartyPurse.h"
#include "world/events/MapVerbs.h"

#include <cmath>

void RewardShowView::OnMade()
{
    usualHeight = Owner().position.y;
}

void RewardShowView::OnFrame()
{
    constexpr float speed = 16; // of what is left, in a second
    low = low < 1 ? 0 : low * std::exp(-speed * stage::Time::FrameSeconds());
    Owner().position.y = usualHeight - low;
}

void RewardShowView::ShowReward(const GameRewards& rewards)
{
    const stage::Box& column = Owner().Get<stage::Box>();
    const float before = column.Size().y;
    if (rewards.gold > 0)
        ShowLine(*MakeItem(ItemIndex::金钱, rewards.gold));
    if (rewards.prestige > 0)
        ShowLine(*MakeItem(ItemIndex::声望, rewards.prestige));
    for (const GameItemPtr& item : rewards.items)
        ShowLine(*item);
    stage::RebuildLayout(Owner());
    if (before > 0)
        low += column.Size().y - before;
    Owner().position.y = usualHeight - low;
}

void RewardShowView::ShowLine(const GameItem& item)
{
    stage::Object* line = PoolManager::GetInstance().GetObjectFromPool("Prefab/UI/奖励提示文本/显示文本");
    if (!line)
        return;
    line->MoveTo(Owner(), false);
    line->SetActive(false); // else a line from the pool would skip its opening animation
    line->Get<ToastTextView>().ShowText("获得" + item.ColorName() +
                                            (item.isUnique ? "" : "x" + std::to_string(item.count)),
                                        [line] { PoolManager::GetInstance().PushGameObjcetIntoPool(line); });
}

void RewardShowCanvas::ShowRewardText(const GameRewards& rewards)
{
    RewardShowCanvas& canvas = GetInstance();
    canvas.Show();
    stage::Bind<RewardShowView>(canvas.Owner(), "所得").ShowReward(rewards);
}

void Story::Gather(const GameRewards& rewards)
{
    RewardShowCanvas::ShowRewardText(rewards);
    GameParty::GainRewards(rewards);
}
