#pragma once

#include "config/Names.h"
#include "config/names/CastingScopeType.h"
#include "config/names/TargetScopeType.h"

#include <string_view>

// Where a skill can be aimed, in steps from its caster.
struct CastingScope
{
    CastingScopeType type = CastingScopeType::Distance;
    int minDistance = 0;
    int maxDistance = 0;
    // A straight line reaches so many cells to either side of itself.
    int lineWeight = 0;
};

// The cells that a skill hits. Around the aimed one: Distance up to value1 steps, Rectangle value1 cells each
// way along x and value2 along y (1 and 1 make nine cells). From the caster on: StraightLine from value1 to
// value2 (0 for where it can be aimed, below 0 up to the aimed cell), value3 cells to either side. Cross hits
// no cell.
struct TargetScope
{
    TargetScopeType type = TargetScopeType::Distance;
    int value1 = 0;
    int value2 = 0;
    int value3 = 0;
};

// "1-5", "AllDirections 1", "StraightLine 1-3 1".
bool ReadCell(std::string_view cell, CastingScope& value);
// "2", "Rectangle 1 1", "StraightLine 0 -1".
bool ReadCell(std::string_view cell, TargetScope& value);
