#pragma once

#include <string_view>

// A value that can grow with a tier t from 1 up, as tables write it: "20t+20", "t+5", "0.1", or
// "(t-1)/2+3", which grows every other tier.
struct TierValue
{
    float perTier = 0;
    float base = 0;
    bool everyOther = false;

    float At(int tier) const
    {
        return everyOther ? static_cast<float>((tier - 1) / 2) + base
                          : perTier * static_cast<float>(tier) + base;
    }
};

bool ReadCell(std::string_view cell, TierValue& value);
