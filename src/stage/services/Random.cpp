#include "Random.h"

#include <random>

namespace stage
{

namespace
{

std::mt19937_64& Generator()
{
    static std::mt19937_64 generator{std::random_device{}()};
    return generator;
}

} // namespace

void Random::Seed(std::uint64_t seed)
{
    Generator().seed(seed);
}

int Random::Int(int bound)
{
    return Int(0, bound);
}

int Random::Int(int from, int to)
{
    if (to <= from)
        return from;
    // The high half of a product spreads 32 random bits evenly over the span, and
    // alike on every machine.
    const std::uint64_t span = static_cast<std::uint64_t>(static_cast<std::int64_t>(to) - from);
    const std::uint64_t bits = Generator()() >> 32;
    return static_cast<int>(from + static_cast<std::int64_t>((bits * span) >> 32));
}

float Random::Float()
{
    return static_cast<float>(Generator()() >> 40) / 16777215.f;
}

float Random::Float(float from, float to)
{
    return from + (to - from) * Float();
}

} // namespace stage
