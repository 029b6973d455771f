#pragma once

#include <string_view>
#include <vector>

// A number for each level of a skill. The last one holds for all levels above; without any it is 0.
struct LevelList
{
    // As far as a skill can be learned.
    static constexpr int highest = 13;

    std::vector<float> values;

    float At(int level) const;
};

// One number for each level, "30 30 35"; or the first and how it grows: "30 +5" by so much with each
// level, "30 +5/2" with every other one, "0.4 +12%" with each by 12% of 0.4.
bool ReadCell(std::string_view cell, LevelList& value);
