#pragma once

#include "dungeon/screens/CardTurnOverButton.h"
#include "foundation/telling/GameRewards.h"
#include "foundation/views/GainPanel.h"
#include "foundation/views/View.h"

// The cards at the end of a dungeon. What lies under one is the party's as soon as it is turned.
class CardTurnOverCanvas : public ViewOf<CardTurnOverCanvas>, public GainPanel
{
public:
    static constexpr const char* layout = "Prefab/UI/翻牌奖励/副本翻牌Canvas";
    static constexpr bool lasting = false;

    // The player turns `count` of them, at least one and at most all; `action` follows with what they got
    // when the screen is closed. Without cards it follows at once.
    static void ShowRewardList(const std::vector<GameItemList>& baseItemsList, int count,
                               Action<GameRewards> action);
    // Once the player has chosen a card, turns as many others as they may still choose, since the backs are
    // all alike, and closes the screen. False, and nothing happens, before that and once it closes.
    bool TakeAsRead() override;

private:
    void LoadRewardItems(const std::vector<GameItemList>& baseItemsList, int count,
                         Action<GameRewards> action);
    void OnChosen();
    void OnTurned(const GameItemList& items);
    void Advise(const std::string& text);
    stage::Routine OfferToClose();
    bool OnInput() override;

    CellList<CardTurnOverButton> cardButtons;
    int toChoose = 0, toTurn = 0;
    GameRewards turned;
    Action<GameRewards> callback;
    stage::RoutineRun offering;
};
