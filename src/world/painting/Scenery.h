#pragma once

#include "world/painting/Roads.h"

#include <span>

// Where each mountain, tree, house, bridge and tuft of grass stands. It follows from the tiles alone.
class Scenery
{
public:
    // Each covers those before it.
    enum class Level : std::uint8_t
    {
        Ground,
        Standing,
        Air
    };
    struct Stamp
    {
        stage::Vec2 foot;
        stage::Vec2 scale; // a negative x mirrors it
        float turn = 0;    // degrees
        std::uint16_t picture = 0;
        Level level = Level::Standing;
    };

    Scenery(const Land& land, std::span<const Stretch> roads);

    // Those that may reach into this part of the world, back to front.
    std::vector<Stamp> Near(const stage::Rect& part) const;
    // The pictures that the stamps name by number.
    const std::vector<std::string>& Pictures() const { return pictures; }

private:
    class Gardener;
    std::vector<Stamp> stamps; // from north to south
    std::vector<std::string> pictures;
};
