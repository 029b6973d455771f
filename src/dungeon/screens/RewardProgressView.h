#pragma once

#include "Component.h"

// The ring of a dungeon: how many cards the party has earned, and how far it is to the next one.
class RewardProgressView : public stage::Component
{
public:
    // `process` is in cards. The animation takes longer for a larger gain.
    void ShowTargetProcess(float process, bool animation);

private:
    void OnFrame() override;
    void UpdateProcess(float process);

    static constexpr float animationDuration = 0.2f;
    float currentProcess = 0, targetProcess = 0;
    float duration = 0; // that is left
};
