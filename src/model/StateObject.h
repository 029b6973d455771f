#pragma once

#include "config/Names.h"
#include "config/names/ShieldType.h"
#include "config/names/StateRemoveTiming.h"
#include "model/AttributeEntry.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// A change of damage by a share, which is one of the values that a state was put on with.
struct DamageChange
{
    float sign = 1;
    std::size_t position = 0; // of that value
};

// "+V0" adds the share of the first value, "-V1" takes away that of the second; up to "V2".
bool ReadCell(std::string_view cell, std::optional<DamageChange>& change);

// A kind of state: what it does to a unit that carries it, and for how long.
struct StateObject
{
    StateIndex index{};
    std::string stateName;
    // "[A]" stands for the bonuses, in "每层[A]" for those of one count; "[V0]" to "[V2]" and, as shares,
    // "[PV0]" to "[PV2]" for the values that it was put on with.
    std::string stateDescription;
    std::string iconSprite;
    bool showIcon = true;

    bool canMove = true;
    bool canAct = true;
    bool controllable = true;
    // For each count.
    std::vector<AttributeEntry> attributeEntries;
    // States that it removes and keeps off.
    std::vector<StateIndex> immuneList;
    ShieldType shieldType = ShieldType::Null;
    // What it does to the damage that its bearer deals, and takes.
    std::optional<DamageChange> damageDealt, damageTaken;
    // If set, damageTaken holds only for blows of companions of this sex.
    std::optional<Sex> takenFrom;

    // Rounds; 0 lasts until something removes it.
    int duration = 0;
    StateRemoveTiming removeTiming = StateRemoveTiming::RoundBegin;
    bool battleEndRemove = true;
    // 0 for no limit.
    int maxCount = 1;
    // When the state is put on again: 0 adds to the count of the stack that is there, which gets the new
    // rounds, bonuses and values; 1 adds a stack with rounds of its own; 2 adds a separate state.
    int overlayType = 0;

    // Shown on the unit while it lasts, at its feet (0), body (1) or head (2).
    std::string overlayObjectTemplate;
    int animatorPos = 1;
    float offsetX = 0;
    float offsetY = 0;

    std::string Name() const { return stateName.empty() ? std::string(NameOf(index)) : stateName; }
};
