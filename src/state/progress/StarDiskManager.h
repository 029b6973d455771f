#pragma once

#include "config/Names.h"

#include <array>

// What the star chart adds to every companion's attributes.
class StarDiskManager
{
public:
    static float GetAttributeValue(AttributeType type)
    {
        return attributeDic[static_cast<std::size_t>(type)];
    }

    // After the levels of the nodes have changed.
    static void UpdateAttributeDic() {}

    static inline std::array<float, 90> attributeDic{};
};
