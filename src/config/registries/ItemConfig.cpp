#include "config/registries/ItemConfig.h"

#include "Find.h"
#include "Random.h"
#include "config/Table.h"
#include "config/names/ItemIndex.h"
#include "config/names/ItemPool.h"
#include "config/names/SuitType.h"
#include "content/ItemTable.h"
#include "foundation/ExpandMethod.h"
#include "foundation/RandomSelectManager.h"

#include <algorithm>

ItemConfig::ItemConfig() : itemDic(ItemKinds())
{
    for (const auto& [index, item] : itemDic)
    {
        if (item.type == ItemType::装备 && !item.isPeculiar)
            equipmentList[{item.level, item.grade}].push_back(&item);
        if (item.suitType != SuitType::Null)
            suitParts[item.suitType].push_back(index);
    }
    for (auto& [suit, parts] : suitParts)
        std::ranges::stable_sort(parts, {}, [&](ItemIndex part) { return itemDic.at(part).equipmentType; });
}

static const ReadAtStart atStart([] { ItemConfig::GetInstance(); });

const ItemData* ItemConfig::GetItemData(ItemIndex index)
{
    const auto& items = GetInstance().itemDic;
    return stage::Find(items, index);
}

std::string ItemConfig::GetColorName(ItemIndex index)
{
    const ItemData* item = GetItemData(index);
    return item ? item->ColorName() : "";
}

// The equipment of a level and grade that passes the test.
template <class Test>
static std::vector<ItemIndex> Filter(const std::map<std::pair<int, int>, std::vector<const ItemData*>>& list,
                                     int level, int garde, Test test)
{
    std::vector<ItemIndex> passing;
    if (const auto cell = list.find({level, garde}); cell != list.end())
        for (const ItemData* item : cell->second)
            if (test(*item))
                passing.push_back(item->index);
    return passing;
}

std::vector<ItemIndex> ItemConfig::GetEquipmentIndexList(int level)
{
    std::vector<ItemIndex> kinds;
    for (const auto& [levelAndGrade, items] : GetInstance().equipmentList)
        if (levelAndGrade.first == level)
            std::ranges::transform(items, std::back_inserter(kinds), &ItemData::index);
    return kinds;
}

std::vector<ItemIndex> ItemConfig::GetEquipmentIndexList(int level, int garde,
                                                         const std::vector<ItemIndex>& excludeList)
{
    return Filter(GetInstance().equipmentList, level, garde, [&](const ItemData& item)
                  { return std::ranges::find(excludeList, item.index) == excludeList.end(); });
}

std::vector<ItemIndex> ItemConfig::GetEquipmentListIndex(int level, int garde,
                                                         const std::vector<EquipmentType>& equipmentTypeList)
{
    return Filter(
        GetInstance().equipmentList, level, garde, [&](const ItemData& item)
        { return std::ranges::find(equipmentTypeList, item.equipmentType) != equipmentTypeList.end(); });
}

std::vector<ItemIndex> ItemConfig::GetEquipmentListIndex(int level, int garde,
                                                         const std::vector<WeaponType>& weaponTypeList)
{
    return Filter(GetInstance().equipmentList, level, garde, [&](const ItemData& item)
                  { return std::ranges::find(weaponTypeList, item.weaponType) != weaponTypeList.end(); });
}

const std::vector<ItemIndex>& ItemConfig::GetSuitParts(SuitType suit)
{
    return GetInstance().suitParts[suit];
}

int ItemConfig::GetRandomGrade(const std::vector<int>& weightList)
{
    std::vector<RandomSelectItem<int>> grades;
    for (const int weight : weightList)
        grades.emplace_back(static_cast<int>(grades.size()) + 1, weight);
    return RandomSelectManager::GetRandomItem(grades);
}

ItemIndex ItemConfig::GetRandomSoulStoneIndex(int level, const std::vector<int>& weightArray)
{
    return GetRandomSoulStoneIndex(level, GetRandomGrade(weightArray));
}

ItemIndex ItemConfig::GetRandomSoulStoneIndex(int level, int grade)
{
    const auto stone = static_cast<ItemIndex>(1065 + 30 * level + 5 * grade + stage::Random::Int(5));
    const ItemData* item = GetItemData(stone);
    return item && item->type == ItemType::魂石 ? stone : ItemIndex::迅风魂石_1_1;
}

std::vector<ItemIndex> ItemConfig::GetGiftIndexList(int level, int grade)
{
    std::vector<ItemIndex> gifts;
    if (grade == 1 || grade == 2)
        for (int first = 200 + 10 * (grade - 1) + (level < 3 ? 0 : 5); first < 650; first += 50)
            gifts.push_back(static_cast<ItemIndex>(first));
    return gifts;
}

ItemIndex ItemConfig::GetMythMaterialIndex(int level)
{
    const float rareChance = 0.2f + 0.06f * static_cast<float>(std::max(level - 3, 0));
    if (stage::Random::Float() < rareChance)
        return ExpandMethod::RandomValue(
            PoolItems(level > 4 ? ItemPool::神话材料红色 : ItemPool::神话其他材料2));
    if (level > 3)
        return ExpandMethod::RandomValue(PoolItems(ItemPool::神话材料橙色));

    std::vector<ItemIndex> pool = PoolItems(ItemPool::神话其他材料1);
    const std::vector<ItemIndex>& more = PoolItems(ItemPool::神话武器材料);
    pool.insert(pool.end(), more.begin(), more.end());
    return ExpandMethod::RandomValue(pool);
}
