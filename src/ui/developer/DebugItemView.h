#pragma once

#include "Component.h"

// The tools: a button for each operation, a field for those that take a number or a name, and the item
// givers.
class DebugItemView : public stage::Component
{
    void OnMade() override;
};
