#pragma once

#include "config/Names.h"

#include <string>
#include <vector>

// Equipment that somebody asks for. Tables and tasks keep it as one number: 34262 is level 3, grade 4,
// difficulty 2, set 6 of the slots (weapons and off-hands), two pieces.
struct EquipmentOrder
{
    explicit EquipmentOrder(int code);

    int level, grade; // at least
    int difficulty;
    std::vector<EquipmentType> types;
    int count;

    // "两件三阶橙色及以上品质的武器或副手".
    std::string GetEquipmentString() const;
    // "武器或副手", in the colour of their grade or plainly.
    std::string GetEquipmentTypeString(bool colored = true) const;
};
