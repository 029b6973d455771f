#pragma once

#include "Component.h"

// Hands out the item or the set that its label names, or its input field if it has one.
class DebugItemGainCell : public stage::Component
{
    void OnMade() override;
    void OnClickButton();
};
