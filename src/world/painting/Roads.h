#pragma once

#include "world/Land.h"

// A short straight piece of a road's middle line, in the world.
struct Stretch
{
    stage::Vec2 from, to;
};

// Smooth lines that keep to the road tiles of a land.
std::vector<Stretch> TraceRoads(const Land& land);
