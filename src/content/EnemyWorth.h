#pragma once

#include <string_view>

// What beating an enemy brings, besides its drops.
struct EnemyWorth
{
    int exp = 0;
    int gold = 0;
};

// "5/4"
bool ReadCell(std::string_view cell, EnemyWorth& worth);
