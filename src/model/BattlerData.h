#pragma once

#include "Geometry.h"
#include "config/Names.h"
#include "config/names/BattlerRole.h"
#include "model/BattlerAttribute.h"

#include <string>
#include <vector>

// What all battle units of one kind share: the part of companions and enemies that the tables
// fix. Nothing changes it while the game runs.
struct BattlerData
{
    // The name that players read. Where the table has none, its reader fills one in.
    std::string battlerName;
    BattlerRole role = BattlerRole::侠客;
    BattlerAttribute battlerAttribute;
    std::vector<SkillIndex> skillIndexes;

    // The name of its figure (Figure::Dress).
    std::string look;
    stage::Vec2 shadowScale{1, 1};
    // Where effects sit, as offsets from the unit's feet. Bars and portraits use the measures of the figure
    // instead.
    stage::Vec3 centerOffset{0, 0.5f, -1};
    stage::Vec3 bottomOffset{0, 0, -1};

    bool isHuman = false; // set for enemies only
};
