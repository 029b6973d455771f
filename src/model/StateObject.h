#pragma once

#include "config/Names.h"
#include "model/AttributeEntry.h"

#include <string>
#include <vector>

// A kind of state: what it does to a unit that carries it, and for how long.
struct StateObject
{
    StateIndex index{};
    std::string stateName;
    // "[A]" stands for the bonuses, "[V0]" to "[V2]" and, as shares, "[PV0]" to "[PV2]" for the
    // values that it was put on with.
    std::string stateDescription;
    std::string iconSprite;
    bool showIcon = true;

    bool canMove = true;
    bool canAct = true;
    bool controllable = true;
    // For each count.
    std::vector<AttributeEntry> attributeEntries;
    // States that it keeps off.
    std::vector<StateIndex> immuneList;
    ShieldType shieldType = ShieldType::Null;

    // Rounds; 0 lasts until something removes it.
    int duration = 0;
    StateRemoveTiming removeTiming = StateRemoveTiming::RoundBegin;
    bool battleEndRemove = true;
    // 0 for no limit.
    int maxCount = 1;
    // Put on again: 0 refreshes what is there, 1 lies beside it for rounds of its own, 2 is a state of its
    // own.
    int overlayType = 0;

    // Shown on the unit while it lasts, at its feet (0), body (1) or head (2).
    std::string overlayObjectTemplate;
    int animatorPos = 1;
    float offsetX = 0;
    float offsetY = 0;

    std::string Name() const { return stateName.empty() ? std::string(NameOf(index)) : stateName; }
};
