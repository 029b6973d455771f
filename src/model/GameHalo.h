#pragma once

#include "Handle.h"
#include "config/Names.h"
#include "model/AttributeEntry.h"

#include <vector>

class GameBattler;

// A state that a unit radiates: whoever it is meant for carries it as long as they stand near
// and the unit lives.
class GameHalo : public stage::Tracked
{
public:
    GameHalo(StateIndex stateIndex_, int scope_, TargetType targetType_);

    StateIndex stateIndex;
    int scope; // steps on the grid
    TargetType targetType;
    // For each count, besides what the kind of state gives.
    std::vector<AttributeEntry> attributeEntries;
    std::vector<stage::Handle<GameBattler>> effectBattlers;

    // Looks anew who of these units stands near enough.
    void UpdateHaloEffect(GameBattler& owner, const std::vector<GameBattler*>& battlers);
    void AddEffectBattler(GameBattler& battler);
    void RemoveEffectBattler(GameBattler& battler);
    void ClearEffect();
};
