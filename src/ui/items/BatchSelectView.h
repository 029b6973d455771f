#pragma once

#include "Component.h"
#include "foundation/Action.h"

struct BatchSelectData;

// The party's rule for picking many items at once. What the player changes here is written straight into it.
class BatchSelectView : public stage::Component
{
public:
    void ShowView();

    // Called when the player wants to select all items that fit the rule, or to clear the selection.
    Action<const BatchSelectData&> selectCallback;
    Action<> unselectCallback;

private:
    void OnMade() override;
};
