#pragma once

#include "model/GameBattler.h"

// Somebody without a name or skills, to try things on.
class Unit : public GameBattler
{
public:
    explicit Unit(int hp = 1000, bool companion = true) : GameBattler(&data), isCompanion(companion)
    {
        data.battlerAttribute.hpBase = hp;
        RecoverAll();
    }
    bool IsActor() const override { return isCompanion; }

    BattlerData data;

private:
    bool isCompanion;
};
