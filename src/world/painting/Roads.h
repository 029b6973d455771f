#pragma once

#include "world/Land.h"

// A short straight piece of a road's middle line, in the world.
struct Stretch
{
    stage::Vec2 from, to;
};

// Smooth lines through the road tiles of a land, which never leave them.
std::vector<Stretch> TraceRoads(const Land& land);
