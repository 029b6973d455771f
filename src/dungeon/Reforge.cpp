#include "dungeon/Reforge.h"

#include "config/names/ItemIndex.h"
#include "config/names/SecretPlaceLotType.h"

#include <algorithm>

ItemType ReforgedAt(SecretPlaceLotType station)
{
    return station == SecretPlaceLotType::魂石重铸 ? ItemType::魂石 : ItemType::装备;
}

static int GetLockStoneRate(const GameItem& item)
{
    if (item.itemType() == ItemType::魂石 || item.level() < 3)
        return 1;
    return item.level() < 5 ? 2 : 3;
}

GameItemList GetReforgeCost(const GameItem& item, int reforgeNum, bool canRevert,
                            const std::vector<bool>& lockDatas)
{
    using enum ItemIndex;
    const bool isStone = item.itemType() == ItemType::魂石;
    const int level = item.level(), locks = static_cast<int>(std::ranges::count(lockDatas, true));
    const int base = 2 * level + item.grade() - 1 + (isStone ? (3 * level + 2) * locks : 0);
    const int essences = std::max(item.grade() - 3, 0) + (isStone ? locks : locks * level);

    GameItemList cost{MakeItem(isStone ? 魂石碎片 : 灵力粉尘, base * (reforgeNum / 2 + (canRevert ? 2 : 1)))};
    if (essences > 0)
        cost.push_back(MakeItem(isStone ? 魂石核心 : 灵力精粹, essences));
    if (locks > 0)
        cost.push_back(MakeItem(定灵石, locks * GetLockStoneRate(item)));
    return cost;
}
