#pragma once

#include "world/Land.h"

// One picture of a mountain, named as in each folder of UIResource/舆图/山/.
struct Peak
{
    std::string_view shape;
    stage::Vec2 foot;
    float scale = 1;
    bool high = false; // clouds may hang on it
};

// Covers the mountain tiles of a land with peaks: high ones within, hills at the rim. None hides a road
// or a lane.
std::vector<Peak> RaiseMountains(const Land& land);
