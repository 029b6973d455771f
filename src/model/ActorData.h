#pragma once

#include "config/Names.h"
#include "model/AttributeEntry.h"
#include "model/BattlerData.h"

// A bond and the skill that it gives a companion in battle.
struct ActorFetter
{
    FetterIndex fetterIndex{};
    SkillIndex skillIndex{};
};

// "巾帼=洛羽一" in a table.
bool ReadCell(std::string_view cell, ActorFetter& value);

// What a companion gains by level: the first values evenly, the second faster and faster (GetGrowUpValue).
struct ActorGrowUpData
{
    float hpGrowUp1 = 0, hpGrowUp2 = 0;
    float mpGrowUp1 = 0, mpGrowUp2 = 0;
    float atkGrowUp1 = 0, atkGrowUp2 = 0;
    float defGrowUp1 = 0, defGrowUp2 = 0;
    float atkSpdGrowUp = 0, criRateGrowUp = 0, criDmgGrowUp = 0;
};

// What is fixed about somebody who can join the party.
struct ActorData : BattlerData
{
    CharacterIndex index{};
    std::vector<WeaponType> weaponTypes;
    ActorGrowUpData growUpData;
    std::vector<AttributeEntry> breachAttributes; // all of them with each breakthrough
    std::vector<ItemIndex> initialEquipment;
    std::vector<ActorFetter> fetterList;

    // From this level to the next, for everybody.
    static int GetLevelUpExp(int level);
    // The sum from level 1 up to this one.
    static float GetGrowUpValue(int level, float value1, float value2);
};
