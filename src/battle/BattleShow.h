#pragma once

#include "foundation/Action.h"

#include <vector>

class BattlerAnimator;
class GameActor;
class GameBattler;
struct GameRewards;

// The two things that a battle waits for from whoever shows it. All else it tells its listeners.
struct BattleShow
{
    // Makes a unit's figure, on an object of its own.
    std::function<BattlerAnimator&(GameBattler&)> makeFigure;
    // Opens the result of a victory. The rewards are granted right after this call; `closed` must come in a
    // later frame.
    Action<const std::vector<GameActor*>&, const GameRewards&, Action<>> showSettlement;
};
