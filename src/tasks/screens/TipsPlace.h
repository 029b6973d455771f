#pragma once

// Where a scene shows the task tips, at its right edge. Lengths are in units of the canvas.
struct TipsPlace
{
    float below = 0;  // how much lower than usual they hang
    float room = 800; // how long their sheet may be
    // The tips are hidden at first, and showing them holds for this scene alone, not for the party.
    bool individual = false;
};
