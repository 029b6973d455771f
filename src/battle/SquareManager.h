#pragma once

#include "foundation/GridPos.h"

class GameBattler;

// One cell of the battle's grid.
class SquareManager
{
public:
    explicit SquareManager(GridPos pos_) : pos(pos_) {}

    GridPos GetPos() const { return pos; }
    // Sets who stands here, and makes this cell their `currentPos`. Nullptr frees it. To move a unit, call
    // BattleField::SetBattlerTilemapPos, which also frees the cell that it leaves.
    void SetBattler(GameBattler* newBattler);

    GameBattler* battler = nullptr;

private:
    GridPos pos;
};
