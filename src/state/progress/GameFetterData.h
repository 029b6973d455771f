#pragma once

#include "config/Names.h"

#include <string>
#include <vector>

// A bond between companions, as their rows in the tables make it: who belongs to it, and what it gives
// each of them.
struct GameFetterData
{
    FetterIndex index{};
    std::vector<CharacterIndex> members;
    // For each level: how many must be together, and what it gives.
    std::vector<int> memberCountList;
    std::vector<std::string> descriptionList;

    // A bond that nobody belongs to has no levels.
    static const GameFetterData& GetFetterData(FetterIndex index);

    std::string name() const { return std::string(NameOf(index)); }
    std::string iconSprite() const { return "UIResource/羁绊图标/" + name(); }
    // All levels; this one in white, the others grey.
    std::string GetDescription(int level) const;
};
