#pragma once

#include <string_view>

// A number that chance picks. Tables write "12", "8-12" or, by fives, "80-100/5"; both ends are included.
struct Amount
{
    int least = 0, most = 0, step = 1;

    int Draw() const;
};

bool ReadCell(std::string_view cell, Amount& amount);
