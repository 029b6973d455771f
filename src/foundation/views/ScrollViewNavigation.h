#pragma once

#include "Component.h"

namespace stage
{
class Box;
}

// Scrolls the view it sits on so that one of its items comes to the middle.
class ScrollViewNavigation : public stage::Component
{
public:
    // If items have come, gone or changed their size in this frame, call RebuildLayout first.
    void Nevigate(const stage::Box& item);

private:
    bool didInit = false;
};
