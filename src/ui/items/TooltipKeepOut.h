#pragma once

#include "Box.h"
#include "Component.h"

// Sits on a screen's canvas and names the part of it that the tooltips of its items must not cover: what the
// player wants to see together with them.
struct TooltipKeepOut : stage::Component
{
    stage::Handle<stage::Box> spared;
};
