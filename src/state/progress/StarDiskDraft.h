#pragma once

#include "state/progress/StarDiskItem.h"
#include "state/progress/StarDiskManager.h"

// The star chart while the player rearranges it: a copy of the party's levels. Nothing takes effect until it
// is saved.
class StarDiskDraft
{
public:
    StarDiskDraft();

    int Level(const StarDiskItem& star) const { return StarDiskManager::LevelOf(star.index, starDiskDic); }
    bool IsOpen(const StarDiskItem& star) const
    {
        return StarDiskManager::CheckEnable(star.index, starDiskDic);
    }
    // Those that the party has earned, less what the levels use.
    int FreePoints() const;

    bool CanRaise(const StarDiskItem& star) const;
    // Not below what a later node with levels needs.
    bool CanLower(const StarDiskItem& star) const;
    // Each does nothing where it can't be done.
    void Raise(const StarDiskItem& star);
    void Lower(const StarDiskItem& star);
    void Reset() { starDiskDic.clear(); }

    bool CheckNeedSave() const;
    // Taking saved levels back costs gold.
    int GetGoldCost() const;
    // Pays, makes it the party's chart and, outside dungeons, heals all members. False, with a toast, if
    // star stones or gold are short.
    bool Save();

private:
    StarLevels starDiskDic;
};
