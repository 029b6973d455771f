#pragma once

union SDL_Event;

namespace stage
{

// What the player's hands did, told to Input in its own codes.
class PlayerEvents
{
public:
    // The pointer's places are given in points, which may be several pixels.
    static void Feed(const SDL_Event& event, float pixelsPerPoint);
};

} // namespace stage
