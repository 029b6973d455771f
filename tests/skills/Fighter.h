#pragma once

#include "model/GameBattler.h"

// A unit with plain numbers: 1000 HP, 100 attack, no defence, never critical.
class Fighter : public GameBattler
{
public:
    explicit Fighter(std::vector<SkillIndex> skills = {}, bool isActor_ = true)
        : GameBattler(&data), isActor(isActor_)
    {
        data.skillIndexes = std::move(skills);
        data.role = BattlerRole::刺客;
        data.battlerAttribute.hpBase = 1000;
        data.battlerAttribute.mpBase = 500;
        data.battlerAttribute.atkBase = 100;
        data.battlerAttribute.criBase = 0;
        RecoverAll();
    }

    bool IsActor() const override { return isActor; }

    BattlerData data;

private:
    bool isActor;
};
