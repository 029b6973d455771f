#pragma once

#include "world/Land.h"

// How one kind of ground looks: a row of the table "land_faces". Pictures lie below UIResource/舆图/; in a
// list, what is named twice comes twice as often.
struct LandFace
{
    struct Dye : stage::Color
    {
    };

    static const LandFace& Of(Land::Ground ground);

    Land::Ground ground{};
    Dye paper, wash; // the bare ground, and what lies on it in patches
    Dye water;
    std::string mountains; // a folder of 山/
    std::vector<std::string> trees;
    std::string shore, yard; // the trees that stand by water, and by houses
    std::string house;
    std::vector<std::string> strewn, afloat;
    float mist = 0; // among the mountains, 0 to 1
};

// Six hexadecimal digits.
bool ReadCell(std::string_view cell, LandFace::Dye& dye);
