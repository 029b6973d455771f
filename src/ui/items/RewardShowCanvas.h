#pragma once

#include "foundation/telling/GameRewards.h"
#include "foundation/views/View.h"

// Lines that confirm a gain without stopping the game, each for two seconds. The caller has to hand out the
// rewards. It sits on a column, whose children are the lines.
class RewardShowView : public stage::Component
{
public:
    // Gold, prestige, then the items. Experience is never shown.
    void ShowReward(const GameRewards& rewards);

private:
    void OnMade() override;
    void OnFrame() override;
    void ShowLine(const GameItem& item);

    float usualHeight = 0;
    float low = 0; // how far the lines still have to rise, to make room for the newest
};

// Shows such lines over a scene whose layout has no place for them.
class RewardShowCanvas : public ViewOf<RewardShowCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/奖励提示文本/RewardShowCanvas";
    static constexpr bool lasting = false;

    static void ShowRewardText(const GameRewards& rewards);

private:
    bool OnInput() override { return false; }
};
