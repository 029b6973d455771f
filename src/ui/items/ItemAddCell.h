#pragma once

#include "Component.h"
#include "model/GameItem.h"

// A stack, and how many of it the player has chosen.
class ItemAddCell : public stage::Component
{
public:
    // None is chosen at first; the callback comes after every change.
    void ShowItem(const GameItemPtr& gameItem, Action<> changed);
    GameItemPtr Chosen() const { return MakeItem(item->itemIndex, count); }

    // Set while the chosen books already fill the skill: more are refused.
    bool flagExpFull = false;

private:
    void OnMade() override;
    void OnClickAddButton();
    void SetCount(int value);

    GameItemPtr item;
    int count = 0;
    Action<> callback;
};
