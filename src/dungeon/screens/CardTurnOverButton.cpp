#include "dungeon/screens/CardTurnOverButton.h"

#include "Box.h"
#include "Button.h"
#include "Time.h"
#include "ui/items/RewardItemView.h"

using namespace stage;

void CardTurnOverButton::SetRewardItems(const GameItemList& items, Action<> onChosen, Action<> onTurned)
{
    chosen = std::move(onChosen);
    turned = std::move(onTurned);
    CellList<RewardItemView> rewardItemViews(BindObject(Owner(), "所得"), "Prefab/UI/翻牌奖励/牌上物品");
    rewardItemViews.Show(items, [](RewardItemView& view, const GameItemPtr& item) { view.ShowItem(item); });
    OnClick(Owner(), "牌背", [this] { OnClickCard(); });
}

void CardTurnOverButton::Refuse()
{
    if (isChosen)
        return;
    Bind<Button>(Owner(), "牌背").SetInteractable(false);
    Owner().Get<Box>().tint = Color::Hex(0x8a8080);
}

void CardTurnOverButton::OnClickCard()
{
    if (std::exchange(isChosen, true))
        return;
    Owner().Run(Turn());
    chosen();
}

void CardTurnOverButton::LayOpen()
{
    OnClickCard();
    ::Run(std::exchange(turned, nullptr));
}

Routine CardTurnOverButton::Turn()
{
    constexpr float edgeOn = 90;
    float& angle = Owner().euler.y;
    for (; angle < edgeOn; angle = std::min(angle + Time::FrameSeconds() * turnOverSpd, edgeOn))
        co_await NextFrame();
    BindObject(Owner(), "牌背").SetActive(false);
    BindObject(Owner(), "牌面").SetActive(true);
    for (; angle > 0; angle = std::max(angle - Time::FrameSeconds() * turnOverSpd, 0.f))
        co_await NextFrame();
    ::Run(std::exchange(turned, nullptr));
}
