#pragma once

#include <utility>

namespace stage
{

// The game's time: it moves when a frame passes, and tests pass frames at will.
class Time
{
public:
    static constexpr float fixedStep = 0.02f;
    // Seconds that this frame covers; at most a tenth, so that a stall isn't a leap.
    static float Frame() { return frame; }
    // The same without that limit, for clocks.
    static float Passed() { return passed; }
    // Seconds and frames since the game began.
    static double Now() { return now; }
    static long long Frames() { return frames; }
    // True for the first who asks in a frame: for work of which a frame has room for one piece.
    static bool TakeTurn() { return std::exchange(lastTurn, frames) != frames; }

private:
    friend class Stage;
    static inline float frame = 0, passed = 0;
    static inline double now = 0;
    static inline long long frames = 0, lastTurn = -1;
};

} // namespace stage
