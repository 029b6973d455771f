#pragma once

#include "model/GameBattler.h"

// Somebody without a name, to try things on.
class Unit : public GameBattler
{
public:
    explicit Unit(int hp = 1000, bool companion = true, std::vector<SkillIndex> skills = {})
        : GameBattler(&data), isCompanion(companion)
    {
        data.skillIndexes = std::move(skills);
        data.battlerAttribute.hpBase = hp;
        RecoverAll();
    }
    bool IsActor() const override { return isCompanion; }

    BattlerData data;

private:
    bool isCompanion;
};
