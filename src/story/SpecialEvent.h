#pragma once

// The great events of the story, and what they share.
class SpecialEvent
{
public:
    // The end of the game: a last word, and the laurels of its difficulty.
    static void ShowGamePassEvent();
};
