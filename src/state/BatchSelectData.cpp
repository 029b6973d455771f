#include "state/BatchSelectData.h"

#include "model/GameItem.h"

bool BatchSelectData::CheckItemSelect(const GameItem& item) const
{
    if (item.locked || item.mythItem)
        return false;
    const bool ofKind = (equipment && item.IsEquipment()) || (soulStone && item.itemType() == ItemType::魂石);
    return ofKind && item.level() - 1 <= level && item.grade() - 1 <= grade &&
           (mutant || !item.mutantAtrribute);
}
