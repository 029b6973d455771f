#pragma once

#include "Box.h"
#include "Component.h"

// Sits on a screen's canvas and names the part that the tooltips of items must not cover, since the player
// wants to see both.
struct TooltipKeepOut : stage::Component
{
    stage::Handle<stage::Box> spared;
};
