#include "dungeon/screens/CardTurnOverButton.h"

#include "Box.h"
#include "Button.h"
#include "Time.h"
#include "ui/items/RewardItemView.h"

using namespace stage;

void CardTurnOverButton::SetRewardItems(const GameItemList& items, Action<> chosen, Action<> turned)
{
    CellList<RewardItemView> rewardItemViews(BindObject(Owner(), "所得"), "Prefab/UI/翻牌奖励/牌上物品");
    rewardItemViews.Show(items, [](RewardItemView& view, const GameItemPtr& item) { view.ShowItem(item); });
    OnClick(Owner(), "牌背", [this, chosen, turned] { OnClickCard(chosen, turned); });
}

void CardTurnOverButton::Refuse()
{
    if (isChosen)
        return;
    Bind<Button>(Owner(), "牌背").SetInteractable(false);
    Owner().Get<Box>().tint = Color::Hex(0x8a8080);
}

void CardTurnOverButton::OnClickCard(const Action<>& chosen, const Action<>& turned)
{
    if (std::exchange(isChosen, true))
        return;
    Owner().Run(Turn(turned));
    chosen();
}

Routine CardTurnOverButton::Turn(Action<> turned)
{
    constexpr float edgeOn = 90;
    float& angle = Owner().euler.y;
    for (; angle < edgeOn; angle = std::min(angle + Time::Frame() * turnOverSpd, edgeOn))
        co_await NextFrame();
    BindObject(Owner(), "牌背").SetActive(false);
    BindObject(Owner(), "牌面").SetActive(true);
    for (; angle > 0; angle = std::max(angle - Time::Frame() * turnOverSpd, 0.f))
        co_await NextFrame();
    turned();
}
