#pragma once

#include "Component.h"
#include "Routine.h"
#include "foundation/Action.h"
#include "model/GameItem.h"

// One card at the end of a dungeon. A click turns it face up, once.
class CardTurnOverButton : public stage::Component
{
public:
    // Once for each card: it can't be laid face down again. `onChosen` comes with the click, `onTurned` when
    // it lies open.
    void SetRewardItems(const GameItemList& items, Action<> onChosen, Action<> onTurned);
    // If the card isn't chosen yet, it can't be turned any more.
    void Refuse();
    bool IsChosen() const { return isChosen; }
    // Like a click, but `onTurned` comes at once. Does nothing if the card lies open.
    void LayOpen();

private:
    void OnClickCard();
    stage::Routine Turn();

    static constexpr float turnOverSpd = 360; // degrees a second
    bool isChosen = false;
    Action<> chosen, turned;
};
