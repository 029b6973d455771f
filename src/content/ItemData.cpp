#include "content/ItemData.h"

#include "config/GameConfig.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/DungeonName.h"
#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"
#include "npc/CharacterData.h"
#include "state/GameData.h"

#include <algorithm>

static void Enumerate(std::string& list, std::string_view next)
{
    list += list.empty() ? "" : "、";
    list += next;
}

template <class Part>
static bool Has(const std::vector<Part>& list, Part part)
{
    return std::ranges::find(list, part) != list.end();
}

std::string EquipConditions::GetEquipmentConditionsString() const
{
    std::string list;
    for (const BattlerRole role : battlerRoles)
        Enumerate(list, NameOf(role));
    for (const WeaponType kind : weaponTypes)
        Enumerate(list, "使用" + std::string(ItemData::GetWeaponTypeString(kind)) + "角色");
    for (const Sex sex : sexes)
        Enumerate(list, sex == Sex::male ? "男性角色" : "女性角色");
    for (const CharacterIndex character : characterIndices)
    {
        const CharacterData* person = CharacterData::Of(character);
        Enumerate(list, person ? person->Name() : std::string(NameOf(character)));
    }
    return list.empty() ? list : list + "可以装备";
}

bool EquipConditions::CheckCanEquip(const Wearer& wearer) const
{
    if (!weaponTypes.empty())
        return std::ranges::any_of(wearer.weaponTypes,
                                   [&](WeaponType kind) { return Has(weaponTypes, kind); });
    if (!battlerRoles.empty())
        return Has(battlerRoles, wearer.role);
    if (!sexes.empty())
        return Has(sexes, wearer.sex);
    return characterIndices.empty() || Has(characterIndices, wearer.index);
}

std::string ItemData::Name() const
{
    // Nobody knows yet whose hilt it is.
    if (index == ItemIndex::轩辕剑柄 && GameData::GetVariable(VariableIndex::寻找轩辕剑) == 0)
        return "神秘的剑柄";
    return itemName.empty() ? std::string(NameOf(index)) : itemName;
}

std::string ItemData::ColorName() const
{
    return CommonTools::GetColorTextString(GameConfig::GetItemColor(grade), Name());
}

std::string ItemData::Description() const
{
    std::string text = description;
    CommonTools::ReplaceAll(text, "[V1]", NumberText(dataValue1));
    CommonTools::ReplaceAll(text, "[V2]", NumberText(dataValue2));
    CommonTools::ReplaceAll(text, "[PV1]", CommonTools::GetPercentString(static_cast<float>(dataValue1)));
    CommonTools::ReplaceAll(text, "[PV2]", CommonTools::GetPercentString(static_cast<float>(dataValue2)));
    if (type == ItemType::装备)
        text += equipConditions.GetEquipmentConditionsString();
    if (type == ItemType::丹药)
        text += "\n每人至多服用" + NumberText(dataValue1) + "次。";

    std::string sources = producerString;
    for (const SecretPlaceIndex dungeon : producerList)
        if (const std::string_view name = DungeonName(dungeon); !name.empty())
            Enumerate(sources, name);
    return sources.empty() ? text : text + "\n获取途径：" + sources;
}

std::string_view ItemData::GetTypeString() const
{
    if (type != ItemType::装备)
        return NameOf(type);
    if (equipmentType == EquipmentType::武器)
        return GetWeaponTypeString(weaponType);
    return equipmentType == EquipmentType::Null ? "其他" : NameOf(equipmentType);
}

std::string_view ItemData::GetWeaponTypeString(WeaponType kind)
{
    return kind == WeaponType::Null ? "其他" : NameOf(kind);
}

int ItemData::SortPriority() const
{
    switch (type)
    {
    case ItemType::装备:
        if (equipmentType == EquipmentType::武器)
            return weaponType == WeaponType::Null ? 2120 : 2130 - static_cast<int>(weaponType);
        return equipmentType == EquipmentType::Null ? 2000 : 2060 - 10 * static_cast<int>(equipmentType);
    case ItemType::魂石:
        return 1000;
    case ItemType::符咒:
        return 600;
    case ItemType::消耗品:
        return 500;
    case ItemType::丹药:
        return 400;
    case ItemType::药品:
        return 300;
    case ItemType::材料:
        return 100;
    // Vessels lie at the very end, with the things that tasks need.
    case ItemType::器具:
    case ItemType::任务物品:
    case ItemType::金钱:
    case ItemType::声望:
    case ItemType::Null:
        return 0;
    default:
        return static_cast<int>(type) * 10 + 100;
    }
}
