#pragma once

#include "model/Unit.h"

// A unit with plain numbers: 1000 HP, 100 attack, no defence, never critical.
class Fighter : public Unit
{
public:
    explicit Fighter(std::vector<SkillIndex> skills = {}, bool companion = true)
        : Unit(1000, companion, std::move(skills))
    {
        data.role = BattlerRole::刺客;
        data.battlerAttribute.mpBase = 500;
        data.battlerAttribute.atkBase = 100;
        data.battlerAttribute.criBase = 0;
        RecoverAll();
    }
};
