#pragma once

#include "foundation/GridPos.h"
#include "skills/GameSkill.h"

#include <optional>

// The best use of one skill that the computer player has found.
struct OptimalAction
{
    GameSkillPtr skill;
    GridPos moveSquare;   // where the unit will stand
    GridPos selectSquare; // where it aims
    std::vector<GameBattler*> targetList;
};

// Draws one of the actions of the highest priority: a taunted unit's normal attack, then healing the dying,
// then skills by how many they hit and how much rage they cost. Boons rank with the lesser skills. Nothing
// if none is worth doing.
std::optional<OptimalAction> SelectOptimalAction(const GameBattler& battler,
                                                 const std::vector<OptimalAction>& optimalActionList);
