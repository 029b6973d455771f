#pragma once

#include "Geometry.h"
#include "config/Names.h"
#include "config/names/AttributeType.h"
#include "foundation/Saved.h"

#include <string>
#include <string_view>
#include <vector>

struct RandomAttrData;

// One bonus on one attribute. Rates and shares are fractions: 0.1 is a tenth.
struct AttributeEntry
{
    AttributeType type = AttributeType::HpBase;
    float value = 0;

    // What two bonuses on the same attribute come to. Most add up; reductions each act on what
    // the other has left.
    static float Addition(float value1, float value2, AttributeType type);
    static bool IsValueInteger(AttributeType type);
    static std::string_view GetEntryString(AttributeType type);
    // One line for each entry.
    static std::string GetEntryListString(const std::vector<AttributeEntry>& entries);
    // The second list with the first added to it: a plain sum for each attribute.
    static std::vector<AttributeEntry> CombineAttributeList(const std::vector<AttributeEntry>& list1,
                                                            const std::vector<AttributeEntry>& list2);

    std::string_view GetEntryString() const { return GetEntryString(type); }
    // "+12", "-10%".
    std::string GetEntryValueString() const;
    // For an affix that came from this roll of this pool: how good it turned out, from 1 to 5, and the colour
    // of that grade.
    int GetEntryGrade(RandomAttrType pool, RandomAttrData roll) const;
    stage::Color GetEntryColor(RandomAttrType pool, RandomAttrData roll) const;
    // Shares keep three decimals.
    void MakeValueRoundToInt();

    static constexpr auto SavedFields()
    {
        return Fields(Saved{"type", &AttributeEntry::type}, Saved{"value", &AttributeEntry::value});
    }
    friend bool operator==(const AttributeEntry&, const AttributeEntry&) = default;
};

// "AtkExtra=5" in a table.
bool ReadCell(std::string_view cell, AttributeEntry& value);
