#pragma once

#include <bit>
#include <cstdint>
#include <cstring>

namespace stage
{

// Arithmetic on two neighbouring pixels at once, 16 bits for each channel. Written with
// the compiler's own vectors, which become whatever the processor has for them.
namespace pair
{

static_assert(std::endian::native == std::endian::little);

using Bytes [[gnu::vector_size(16)]] = std::uint8_t;
using Pair [[gnu::vector_size(16)]] = std::int16_t;
using Unsigned [[gnu::vector_size(16)]] = std::uint16_t;

inline Bytes LoadBytes(const std::uint32_t* two)
{
    using Longs [[gnu::vector_size(16)]] = std::uint64_t;
    std::uint64_t both;
    std::memcpy(&both, two, sizeof both);
    return reinterpret_cast<Bytes>(Longs{both, 0});
}

// The first two pixels of four, and the last two.
inline Pair Lower(Bytes four)
{
    return reinterpret_cast<Pair>(
        __builtin_shufflevector(four, Bytes{}, 0, 16, 1, 17, 2, 18, 3, 19, 4, 20, 5, 21, 6, 22, 7, 23));
}
inline Pair Upper(Bytes four)
{
    return reinterpret_cast<Pair>(
        __builtin_shufflevector(four, Bytes{}, 8, 24, 9, 25, 10, 26, 11, 27, 12, 28, 13, 29, 14, 30, 15, 31));
}

inline Pair Load(const std::uint32_t* two)
{
    return Lower(LoadBytes(two));
}

inline void Store(std::uint32_t* two, Pair pair)
{
    using Eight [[gnu::vector_size(8)]] = std::uint8_t;
    const Eight bytes = __builtin_convertvector(pair, Eight);
    std::memcpy(two, &bytes, sizeof bytes);
}

inline Pair Both(std::uint32_t pixel)
{
    const std::uint32_t two[] = {pixel, pixel};
    return Load(two);
}

// A value for each of the two.
inline Unsigned Each(std::uint32_t first, std::uint32_t second)
{
    const auto a = static_cast<std::uint16_t>(first), b = static_cast<std::uint16_t>(second);
    return Unsigned{a, a, a, a, b, b, b, b};
}

// Multiplies by `share` / 256.
inline Pair Times(Pair pair, Pair share)
{
    const Unsigned product = reinterpret_cast<Unsigned>(pair) * reinterpret_cast<Unsigned>(share);
    return reinterpret_cast<Pair>((product + 128) >> 8);
}

// Blends from `a` (a share of 0) to `b` (128).
inline Pair Mix(Pair a, Pair b, Pair share)
{
    return a + ((b - a) * share >> 7);
}

// One above the other. Light beyond white stays white.
inline Pair Over(Pair above, Pair below)
{
    const Pair alpha = __builtin_shufflevector(above, above, 3, 3, 3, 3, 7, 7, 7, 7);
    const Pair sum = above + Times(below, 256 - alpha - (alpha >> 7));
    const Pair white = Pair{} + 255;
    return sum < white ? sum : white;
}

} // namespace pair

} // namespace stage
