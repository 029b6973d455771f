#pragma once

#include "Component.h"
#include "foundation/Action.h"

struct BatchSelectData;

// The party's rule for picking many items at once. What the player changes here is written straight into it.
class BatchSelectView : public stage::Component
{
public:
    void ShowView();

    // The player asks to select what the rule fits, or to select nothing.
    Action<const BatchSelectData&> selectCallback;
    Action<> unselectCallback;

private:
    void OnMade() override;
};
