#pragma once

// Where a scene keeps the task tips, at its right edge. Lengths are the canvas's.
struct TipsPlace
{
    float below = 0;  // how much lower than usual they hang
    float room = 800; // how long their sheet may be
    // They begin out of the way, and what the player does with them holds for this scene alone.
    bool individual = false;
};
