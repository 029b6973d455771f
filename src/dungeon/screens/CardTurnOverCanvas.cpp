#include "dungeon/screens/CardTurnOverCanvas.h"

#include "Input.h"
#include "Label.h"
#include "dungeon/SecretPlace.h"
#include "foundation/effects/Growing.h"
#include "foundation/views/KeyWalk.h"
#include "state/PartyBag.h"

using namespace stage;

Reply<GameRewards> TurnCards(std::vector<GameItemList> cards, int count)
{
    const Reply<GameRewards> closed;
    CardTurnOverCanvas::ShowRewardList(cards, count, closed.Answer());
    return closed;
}

void CardTurnOverCanvas::ShowRewardList(const std::vector<GameItemList>& baseItemsList, int count,
                                        Action<GameRewards> action)
{
    if (baseItemsList.empty())
        return action({});
    GetHidden().LoadRewardItems(baseItemsList, count, std::move(action));
}

void CardTurnOverCanvas::LoadRewardItems(const std::vector<GameItemList>& baseItemsList, int count,
                                         Action<GameRewards> action)
{
    callback = std::move(action);
    turned = {};
    offering.Stop();
    toChoose = toTurn = std::clamp(count, 1, static_cast<int>(baseItemsList.size()));
    Advise("请点击选择奖励，可领取" + std::to_string(toTurn) + "个奖励");

    Object& table = BindObject(Owner(), "牌");
    table.DestroyChildren();
    cardButtons = {table, "Prefab/UI/翻牌奖励/翻牌按钮"};
    cardButtons.Show(
        baseItemsList, [this](CardTurnOverButton& card, const GameItemList& items)
        { card.SetRewardItems(items, [this] { OnChosen(); }, [this, items] { OnTurned(items); }); });
    Show();
    GrowInTurn(table, 0.6f);
    KeyWalk::Begin();
}

void CardTurnOverCanvas::OnChosen()
{
    if (--toChoose > 0)
        return;
    for (CardTurnOverButton* card : cardButtons.All())
        card->Refuse();
}

void CardTurnOverCanvas::OnTurned(const GameItemList& items)
{
    turned = turned + GameRewards{.items = items};
    GameParty::GainItemList(items);
    if (--toTurn > 0)
        return;
    offering = Owner().Run(OfferToClose());
}

// Waits first, so that the click or key that turned the last card doesn't close the screen, too.
Routine CardTurnOverCanvas::OfferToClose()
{
    Advise("");
    co_await UntilInputPauses();
    Advise("点击任意位置，即可退出界面");
}

void CardTurnOverCanvas::Advise(const std::string& text)
{
    Bind<Label>(Owner(), "提示").SetText(text);
}

bool CardTurnOverCanvas::TakeAsRead()
{
    const std::vector<CardTurnOverButton*>& cards = cardButtons.All();
    if (!callback || std::ranges::none_of(cards, &CardTurnOverButton::IsChosen))
        return false;
    for (CardTurnOverButton* card : cards)
        if (toChoose > 0 || card->IsChosen())
            card->LayOpen();
    Run(std::exchange(callback, nullptr), turned);
    Owner().Run(HideOnArrival());
    return true;
}

bool CardTurnOverCanvas::OnInput()
{
    if (toTurn > 0)
        KeyWalk::Step(Owner());
    else if (!offering.Running() &&
             (Input::ActionHeld("RVSubmit") || Input::ActionHeld("Cancel") || Input::ButtonHeldOrTapped(0)))
        TakeAsRead();
    return true;
}
