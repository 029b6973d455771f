#pragma once

#include "Geometry.h"
#include "foundation/GridPos.h"

#include <array>
#include <cstdint>
#include <initializer_list>

// What ground and fog are painted with. Nothing here uses the game's random numbers, so the land looks the
// same in every run.
namespace wash
{

// Four numbers that are reckoned at once. As a colour: blue, green, red and alpha from 0 to 1, alpha
// multiplied in.
using Four [[gnu::vector_size(16)]] = float;

constexpr Four Ink(const stage::Color& color)
{
    return Four{color.b * color.a, color.g * color.a, color.r * color.a, color.a};
}
constexpr Four Ink(std::uint32_t rrggbb, float alpha = 1)
{
    return Ink(stage::Color::Hex(rrggbb, alpha));
}
inline Four Mix(Four from, Four to, float share)
{
    return from + (to - from) * share;
}
inline Four Over(Four above, Four below)
{
    return above + below * (1 - above[3]);
}
// No channel may lie outside 0 to 1.
inline std::uint32_t Pixel(Four ink)
{
    using Whole [[gnu::vector_size(16)]] = std::int32_t;
    using Bytes [[gnu::vector_size(4)]] = std::uint8_t;
    return __builtin_bit_cast(
        std::uint32_t, __builtin_convertvector(__builtin_convertvector(ink * 255 + 0.5f, Whole), Bytes));
}

// 0 below `from`, 1 above `to`, and a soft rise between.
inline float Rise(float value, float from, float to)
{
    const float share = std::clamp((value - from) / (to - from), 0.f, 1.f);
    return share * share * (3 - 2 * share);
}

inline int Floor(float value)
{
    const int whole = static_cast<int>(value);
    return whole - (value < static_cast<float>(whole));
}
inline GridPos TileAt(stage::Vec2 place)
{
    return {Floor(place.x), Floor(place.y)};
}
inline stage::Vec2 Corner(GridPos tile)
{
    return {static_cast<float>(tile.x), static_cast<float>(tile.y)};
}

// From 0 to below 1, always the same for a tile and a salt.
inline float TileRandom(GridPos tile, unsigned salt)
{
    unsigned mixed = static_cast<unsigned>(tile.x) * 0x9e3779b1u ^
                     static_cast<unsigned>(tile.y) * 0x85ebca77u ^ salt * 0xc2b2ae3du;
    mixed = (mixed ^ mixed >> 15) * 0x2c1b3c6du;
    mixed = (mixed ^ mixed >> 12) * 0x297a2d39u;
    return static_cast<float>((mixed ^ mixed >> 15) >> 8) / (1 << 24);
}
// In the southern half of a tile.
inline stage::Vec2 Somewhere(GridPos tile, unsigned salt)
{
    return Corner(tile) +
           stage::Vec2{0.35f + TileRandom(tile, salt) * 0.3f, 0.1f + TileRandom(tile, salt + 1) * 0.3f};
}
// Where the house of a tile stands.
inline stage::Vec2 FootOfHouse(GridPos tile)
{
    return Somewhere(tile, 1);
}

// Four noises from -1 to 1, whose hills lie about one unit apart.
Four Noise(stage::Vec2 place);

// The weights of four tiles in a row, for a place between the middles of the inner two: `t` is 0 at the
// first and 1 at the second. This blurs the tiles by about half a tile.
inline Four Blur(float t)
{
    const float s = 1 - t;
    return Four{s * s * s, 4 + t * t * (3 * t - 6), 4 + s * s * (3 * s - 6), t * t * t} * (1.f / 6);
}

// The colours across an edge, such as a shore or the rim of a road, by a value from 0 outside to 1 inside.
class Ramp
{
public:
    struct Stop
    {
        float at;
        Four ink;
    };
    // `soft` is how much the value changes within one pixel. Lines finer than that turn pale instead of
    // jagged.
    Ramp(std::initializer_list<Stop> stops, float soft);

    Four operator()(float value) const
    {
        return inks[static_cast<std::size_t>(std::clamp(static_cast<int>(value * steps), 0, steps - 1))];
    }

private:
    static constexpr int steps = 512;
    std::array<Four, steps> inks;
};

} // namespace wash
