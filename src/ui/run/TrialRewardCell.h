#pragma once

#include "Component.h"
#include "model/GameItem.h"

// One of a trial's rewards, with the button that marks it for later runs.
class TrialRewardCell : public stage::Component
{
public:
    void ShowItem(const GameItemPtr& item, bool selected);

    // With its item, and whether the player has marked it or taken the mark back.
    Action<const GameItemPtr&, bool> callback;

private:
    void OnMade() override;

    GameItemPtr gameItem;
    bool isSelected = false;
};
