#pragma once

#include "foundation/Saved.h"

class GameItem;

// What the player picks when selling or taking apart many things at once.
struct BatchSelectData
{
    int level = 0, grade = 0; // the highest that is picked, counted from 0
    // Which kinds, and whether also pieces with a mutantAtrribute.
    bool equipment = true, mutant = false, soulStone = false;

    // Never what is locked or has been granted a myth.
    bool CheckItemSelect(const GameItem& item) const;

    static constexpr auto SavedFields()
    {
        return Fields(Saved{"level", &BatchSelectData::level}, Saved{"grade", &BatchSelectData::grade},
                      Saved{"equipment", &BatchSelectData::equipment},
                      Saved{"mutant", &BatchSelectData::mutant},
                      Saved{"soulStone", &BatchSelectData::soulStone});
    }
};
