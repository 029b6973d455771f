#pragma once

#include "Component.h"
#include "battle/CombatStatistics.h"

class GameActor;
namespace stage
{
class PictureBox;
}

// One fighter on the result panel: kills, three bars of what they did, and a bar of experience that runs
// through every level they gain.
class BattleSettlementCell : public stage::Component
{
public:
    // Call it before the fighter gets `exp`. The bars are full at the values of `most`, but not below 100.
    void ShowTreatment(const GameActor& actor, const CombatStatistics& most, int exp);

private:
    void OnFrame() override;
    void ShowBar(const std::string& name, std::int64_t value, std::int64_t most);
    void ShowExp(const GameActor& actor, int exp);

    stage::PictureBox* expSlider = nullptr;
    // Seconds, and lengths of the bar, that are still to run.
    float animationTime = 0, animationValue = 0;
};
