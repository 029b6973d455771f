#pragma once

#include "foundation/Saved.h"
#include "model/AttributeEntry.h"

#include <optional>

// A bonus that demons have left on a piece. It grows with the piece's level.
struct MutantAtrribute
{
    int index = 0;
    int value = 0; // saves have it, nothing reads it

    static MutantAtrribute GetRandomMutantAttribute();
    // Nullopt for an unknown index.
    std::optional<AttributeEntry> GetAttributeEntry(int level) const;

    static constexpr auto SavedFields()
    {
        return Fields(Saved{"index", &MutantAtrribute::index}, Saved{"value", &MutantAtrribute::value});
    }
    friend bool operator==(const MutantAtrribute&, const MutantAtrribute&) = default;
};
