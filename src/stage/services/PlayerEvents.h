#pragma once

union SDL_Event;

namespace stage
{

// Passes keyboard, mouse and text events on to Input, in Input's own codes.
class PlayerEvents
{
public:
    // The pointer's places are given in points, which may be several pixels.
    static void Feed(const SDL_Event& event, float pixelsPerPoint);
};

} // namespace stage
