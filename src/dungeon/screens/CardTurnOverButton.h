#pragma once

#include "Component.h"
#include "Routine.h"
#include "foundation/Action.h"
#include "model/GameItem.h"

// One card at the end of a dungeon. A click turns it face up, once.
class CardTurnOverButton : public stage::Component
{
public:
    // Lays it face down. `chosen` comes with the click, `turned` when it lies open.
    void SetRewardItems(const GameItemList& items, Action<> chosen, Action<> turned);
    // One that lies face down can't be turned any more.
    void Refuse();

private:
    void OnClickCard(const Action<>& chosen, const Action<>& turned);
    stage::Routine Turn(Action<> turned);

    static constexpr float turnOverSpd = 360; // degrees a second
    bool isChosen = false;
};
