#pragma once

#include "foundation/Action.h"

#include <vector>

class BattlerAnimator;
class GameActor;
class GameBattler;
struct GameRewards;

// The two functions that a battle calls on its screen. For the rest, the screen listens to the battle.
struct BattleShow
{
    // Makes a unit's figure, on an object of its own.
    std::function<BattlerAnimator&(GameBattler&)> makeFigure;
    // Opens the result of a victory. The rewards are granted right after this call; the callback must come
    // in a later frame.
    Action<const std::vector<GameActor*>&, const GameRewards&, Action<>> showSettlement;
};
