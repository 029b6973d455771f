#pragma once

#include "config/registries/ItemPools.h"
#include "content/ItemData.h"
#include "foundation/InstanceBase.h"

#include <map>

// All kinds of items, read from the tables on first use, and the draws that the game makes from
// them. The draws return kinds, from which the caller makes the items.
class ItemConfig : public InstanceBase<ItemConfig>
{
public:
    ItemConfig();

    // nullptr for a kind that nobody defined.
    static const ItemData* GetItemData(ItemIndex index);
    static std::string GetColorName(ItemIndex index);

    // Ordinary equipment of a level, the lowest grade first, or of one grade. Peculiar pieces are never among
    // it.
    static std::vector<ItemIndex> GetEquipmentIndexList(int level);
    static std::vector<ItemIndex> GetEquipmentIndexList(int level, int garde,
                                                        const std::vector<ItemIndex>& excludeList = {});
    static std::vector<ItemIndex> GetEquipmentListIndex(int level, int garde,
                                                        const std::vector<EquipmentType>& equipmentTypeList);
    static std::vector<ItemIndex> GetEquipmentListIndex(int level, int garde,
                                                        const std::vector<WeaponType>& weaponTypeList);
    // The pieces of a set, in the order of their slots.
    static const std::vector<ItemIndex>& GetSuitParts(SuitType suit);

    // A random grade, or 0 if no weight is above 0. The weights are those of the grades from 1 on.
    static int GetRandomGrade(const std::vector<int>& weightList);
    // One of any element, or the weakest wind stone if the level has none of that grade. The weights are
    // those of the grades from 1 on.
    static ItemIndex GetRandomSoulStoneIndex(int level, const std::vector<int>& weightArray);
    static ItemIndex GetRandomSoulStoneIndex(int level, int grade);
    // A present of each kind; there are some for grades 1 and 2.
    static std::vector<ItemIndex> GetGiftIndexList(int level, int grade);
    // A random one. A higher level brings rarer ones.
    static ItemIndex GetMythMaterialIndex(int level);

private:
    std::map<ItemIndex, ItemData> itemDic;
    std::map<std::pair<int, int>, std::vector<const ItemData*>> equipmentList;
    std::map<SuitType, std::vector<ItemIndex>> suitParts;
};
