#pragma once

#include "Pixels.h"
#include "world/painting/Roads.h"
#include "world/painting/Wash.h"

#include <span>

// Paints what lies flat on the land, at one scale: paper, washes, water and roads. Several threads may paint
// at once.
class GroundWash
{
public:
    // Land and roads must outlive it.
    GroundWash(const Land& land, std::span<const Stretch> roads, float pixelsPerTile);

    // `corner` is the upper left pixel, counted right and down from the world's origin. `size` is a multiple
    // of 4.
    stage::Pixels Paint(GridPos corner, int size) const;

private:
    struct Sample;
    class Tiles;
    std::vector<float> RoadDistances(GridPos corner, int size) const;
    wash::Four Shade(const Sample& sample, GridPos pixel) const;

    const Land& land;
    std::span<const Stretch> roads;
    float scale;
    wash::Ramp shore, shallows, road;
    stage::Pixels ripples;
};
