#include "battle/screens/BattleMapItem.h"

#include "Object.h"
#include "battle/BattleField.h"

void BattleMapItem::OnMade()
{
    const GridPos cell = BattleField::GetPosInTilemap(Owner().position);
    Owner().position.z =
        BattleField::GetFitZ(static_cast<float>(cell.x), static_cast<float>(cell.y)) + offset;
}
