#pragma once

#include "Control.h"

// Where the arrow keys were when something opened over their screen, so that they go on from there
// afterwards.
class KeyBookmark
{
public:
    void Mark();
    // Does nothing if the pointer has moved since.
    void Return();
    // Takes over the earlier bookmark, unless a control is marked that still shows.
    void FallBackTo(const KeyBookmark& earlier);

private:
    stage::Handle<stage::Control> control;
    stage::Vec2 pointer;
};
