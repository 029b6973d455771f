#pragma once

// The whole game on a stage that is open, with a window or without one.
class Game
{
public:
    // Makes everything ready and shows the title.
    static void Start();
};
