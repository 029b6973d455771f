#pragma once

#include "config/Names.h"
#include "foundation/Saved.h"
#include "model/AttributeEntry.h"

#include <optional>
#include <vector>

// One affix that a piece was found with: which of its pool, and how good it turned out. What it
// is worth follows from the pool, so affixes must keep their places there.
struct RandomAttrData
{
    static constexpr int RandomAttrMaxValue = 1000;

    int index = 0;
    int value = 0; // lucky ones are above the maximum

    static constexpr auto SavedFields()
    {
        return Fields(Saved{"index", &RandomAttrData::index}, Saved{"value", &RandomAttrData::value});
    }
    friend bool operator==(const RandomAttrData&, const RandomAttrData&) = default;
};

// What may turn up among the affixes of a pool.
struct RandomAttrEntry : AttributeEntry
{
    // How much of the value the worst roll takes away.
    float range = 0.8f;
    int weight = 10;

    static const std::vector<RandomAttrEntry>& GetRandomAttrList(RandomAttrType type);
    // Draws a new affix. On higher difficulties it can be above the maximum.
    static RandomAttrData GetRandomAttributeData(RandomAttrType type);
    // Nothing for an index that the pool doesn't reach.
    static std::optional<AttributeEntry> GetAttributeEntry(RandomAttrType type, RandomAttrData data);
};
