#pragma once

#include "config/Names.h"
#include "config/names/EquipmentType.h"
#include "config/names/ItemType.h"
#include "config/names/SoulStoneType.h"
#include "config/names/WeaponType.h"
#include "model/AttributeEntry.h"

#include <span>
#include <string>
#include <vector>

// Somebody who wants to put a piece on.
struct Wearer
{
    CharacterIndex index{};
    BattlerRole role{};
    Sex sex{};
    std::span<const WeaponType> weaponTypes;
};

// Who may wear a piece; everyone, if all lists are empty.
struct EquipConditions
{
    std::vector<WeaponType> weaponTypes;
    std::vector<BattlerRole> battlerRoles;
    std::vector<Sex> sexes;
    std::vector<CharacterIndex> characterIndices;

    // "刺客、游侠、术士可以装备"
    std::string GetEquipmentConditionsString() const;
    // Whether they may wear it. Of its lists of conditions only the first that isn't empty is asked.
    bool CheckCanEquip(const Wearer& wearer) const;
};

// What a piece gives in addition: to the owner it is bound to, or as a piece of myth.
struct ClaspMasterData
{
    std::vector<AttributeEntry> entryList;
    std::vector<SkillIndex> skillList;

    bool IsEmpty() const { return entryList.empty() && skillList.empty(); }
};

// A kind of item. All items of the kind share it, and nothing changes it while the game runs.
struct ItemData
{
    ItemIndex index = none<ItemIndex>;
    std::string itemName;
    ItemType type = ItemType::Null;
    // The shape of its picture.
    std::string shape;

    int grade = 1;
    int level = 1;
    int price = 0;
    int salesPrice = 0;
    int prestigePrice = 0;
    bool salability = true;
    // Each piece is one of its own and never part of a stack.
    bool independent = false;

    EquipmentType equipmentType = EquipmentType::Null;
    WeaponType weaponType = WeaponType::Null;
    SoulStoneType soulStoneType = SoulStoneType::Null;
    SuitType suitType = none<SuitType>;
    EquipConditions equipConditions;
    // In no list that equipment is drawn from by level and grade.
    bool isPeculiar = false;

    std::vector<AttributeEntry> baseAttr; // grows when the piece is strengthened
    std::vector<AttributeEntry> extraAttr;
    std::vector<RandomAttrType> randomAttrTypeList;
    std::vector<SkillIndex> skillIndexes;
    ClaspMasterData claspMasterData;
    ClaspMasterData mythData;
    std::vector<RandomAttrType> mythRandomAttrList;

    // Experience or stamina it gives, how many one person may take, or the range of the favour
    // that it wins as a present.
    int dataValue1 = 0;
    int dataValue2 = 0;

    std::string description;
    // Where the item is found.
    std::string producerString;
    std::vector<SecretPlaceIndex> producerList;

    std::string Name() const;
    // In the colour of its grade.
    std::string ColorName() const;
    // With its numbers filled in, who may wear it, and where it is found.
    std::string Description() const;
    std::string_view GetTypeString() const;
    static std::string_view GetWeaponTypeString(WeaponType kind);
    bool CheckEquipConditions(const Wearer& wearer) const { return equipConditions.CheckCanEquip(wearer); }
    bool CanClaspMaster() const { return type == ItemType::装备 && !claspMasterData.IsEmpty(); }
    // The bag runs from the highest to the lowest.
    int SortPriority() const;
};
