#include "battle/SquareManager.h"

#include "model/GameBattler.h"

void SquareManager::SetBattler(GameBattler* newBattler)
{
    battler = newBattler;
    if (battler)
        battler->currentPos = pos;
}
