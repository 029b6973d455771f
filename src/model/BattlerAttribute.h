#pragma once

// Points by which a unit's blows of an element grow stronger, each by a hundredth. The full ones count for
// every element.
struct StrengthPoint
{
    int windStrengthenPoint = 0;
    int fireStrengthenPoint = 0;
    int thunderStrengthenPoint = 0;
    int iceStrengthenPoint = 0;
    int waterStrengthenPoint = 0;
    int fullStrengthenPoint = 0;
};

// The same for what a unit withstands.
struct ResistPoint
{
    int windResistPoint = 0;
    int fireResistPoint = 0;
    int thunderResistPoint = 0;
    int iceResistPoint = 0;
    int waterResistPoint = 0;
    int fullResistPoint = 0;
};

// What a battle unit is worth by itself, before skills, states and equipment. Additions,
// reductions and rates are shares: 0.1 is a tenth.
struct BattlerAttribute
{
    int hpBase = 0;
    float hpAddition = 0;
    int mpBase = 0;
    float mpAddition = 0;
    int rpBase = 100;
    int rpExtra = 0;
    int atkBase = 0;
    float atkAddition = 0;
    int defBase = 0;
    float defAddition = 0;
    float criBase = 0.08f;
    float criDmgBase = 0.5f;
    int movePonit = 50; // a step takes BattleField::stepCost or more
    float atkSpd = 1;   // strokes of a normal attack with a weapon, on average
    int damageBlock = 0;
    float recoverAddition = 0;
    int hpRecoverBase = 0;
    int mpRecoverBase = 0;
    int rpRecover = 0;
    int ignoreDefBase = 0;
    float ignoreDefPercent = 0;
    float dmgAddition = 0;
    float dmgReduce = 0;
    float phyDmgAddition = 0;
    float phyDmgReduce = 0;
    float magDmgAddition = 0;
    float magDmgReduce = 0;
    float poisonDmgAddition = 0;
    float poisonDmgReduce = 0;
    float burnDamageReduce = 0;
    StrengthPoint strengthPoint;
    ResistPoint resistPoint;
};
