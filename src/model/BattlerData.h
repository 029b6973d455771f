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
    // As players read it. The tables' readers fill in the member name where a kind has none of its own.
    std::string battlerName;
    BattlerRole role = BattlerRole::侠客;
    BattlerAttribute battlerAttribute;
    std::vector<SkillIndex> skillIndexes;

    // Whose figure it has, by its name there.
    std::string look;
    stage::Vec2 shadowScale{1, 1};
    // Where effects sit, seen from the unit's feet. Bars and portraits measure the figure itself.
    stage::Vec3 centerOffset{0, 0.5f, -1};
    stage::Vec3 bottomOffset{0, 0, -1};

    bool isHuman = false;
};
