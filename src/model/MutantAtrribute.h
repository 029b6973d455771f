#pragma once

#include "model/AttributeEntry.h"

#include <optional>

// A bonus that demons have left on a piece. It grows with the piece's level.
struct MutantAtrribute
{
    int index = 0;
    int value = 0; // kept for old saves

    static const std::vector<AttributeEntry>& GetMutantAttributeList(int level);
    static MutantAtrribute GetRandomMutantAttribute(int level);
    const AttributeEntry& GetAttributeEntry(int level) const { return GetMutantAttributeList(level)[index]; }
};
