#pragma once

#include <utility>

namespace stage
{

// The game's time: it moves when a frame passes, and tests pass frames at will.
class Time
{
public:
    // Seconds from one fixed step to the next: routines may wait for one (NextFixedStep).
    static constexpr float fixedStep = 0.02f;
    // Seconds that this frame covers; at most 0.1, so that nothing jumps after a stall.
    static float FrameSeconds() { return frame; }
    // The same without that limit, for clocks.
    static float FullFrameSeconds() { return passed; }
    // The sum of all FrameSeconds, and the number of frames, since the stage was opened.
    static double Now() { return now; }
    static long long Frames() { return frames; }
    // True only for the first call in each frame: for slow work of which only one piece should be done per
    // frame.
    static bool TakeTurn() { return std::exchange(lastTurn, frames) != frames; }

private:
    friend class Stage;
    static inline float frame = 0, passed = 0;
    static inline double now = 0;
    static inline long long frames = 0, lastTurn = -1;
};

} // namespace stage
