#pragma once

#include <cstdint>

namespace stage
{

// The game's source of chance. Seeded from the machine at start, and anew by tests and by events that must
// draw the same when they are told again. For the main thread only.
class Random
{
public:
    static void Seed(std::uint64_t seed);
    // From 0 up to, but without, the bound; 0 for a bound below 1.
    static int Int(int bound);
    // From the first up to, but without, the second; the first if there is nothing between.
    static int Int(int from, int to);
    // From 0 to 1, both included.
    static float Float();
    static float Float(float from, float to);
};

} // namespace stage
