#pragma once

#include "Component.h"
#include "model/GameItem.h"

// The place of the one piece that a trial leaves to later runs.
class TrialInheritView : public stage::Component
{
public:
    // Null empties it.
    void ShowItem(const GameItemPtr& item);
    const GameItemPtr& gameItem() const { return shown; }

private:
    GameItemPtr shown;
};
