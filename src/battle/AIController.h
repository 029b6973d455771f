#pragma once

#include "Routine.h"
#include "battle/OptimalAction.h"

class BattleCrtl;

// The computer player. It leads one unit at a time, with the commands that a player has: select, walk, cast.
class AIController
{
public:
    explicit AIController(BattleCrtl& battleCrtl_) : battleCrtl(battleCrtl_) {}

    // Takes over a unit's turn. Ignored while it leads another, and once the battle is decided.
    void startAction(GameBattler& gameBattler);
    // Casts what it has chosen, or ends the unit's action. For the battle to call when the unit has arrived.
    void ProcessOptimalAction();
    // Stops leading its unit, without ending the unit's turn.
    void Stop();
    // From startAction until the unit casts or ends its action, or until Stop.
    bool Leads() const { return battler != nullptr; }

private:
    stage::Routine AsyncStartAction();

    BattleCrtl& battleCrtl;
    GameBattler* battler = nullptr;
    std::optional<OptimalAction> optimalAction;
    stage::RoutineRun searching;
};
