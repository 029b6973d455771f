#pragma once

#include "config/Names.h"
#include "config/names/DamageType.h"

// A part of a blow, before the target's defence.
struct GameDamage
{
    float value = 0;
    DamageType type = DamageType::Physics;
};

// One hit on one target. Skills and states change it until it lands.
struct DamageInfo
{
    float damage = 0;
    bool isCritical = false;
    // Passive skills may add something to it.
    bool triggerEffect = false;
    bool ignoreDmgBlock = false;
};
