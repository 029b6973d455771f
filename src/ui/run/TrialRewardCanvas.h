#pragma once

#include "foundation/views/View.h"
#include "state/progress/SettlementData.h"

#include <optional>

// What a won trial gives: three pieces of myth, of which one may be marked for later runs to inherit.
class TrialRewardCanvas : public ViewOf<TrialRewardCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/翻牌奖励/试炼奖励Canvas";
    static constexpr bool lasting = false;

    // `index` is the trial, from 0 to 8. The pieces are in the bag at once; the callback runs when the player
    // leaves.
    static void ShowTrialRewards(int index, Action<> callback);

private:
    void OnMade() override;
    bool OnInput() override;
    void ShowView(const GameItemList& trialRewardItems);
    // Shows the marked piece, or with nullptr the one that the run kept before.
    void ShowKept(const GameItemPtr& marked);
    void SaveAndExit();

    // Nothing if this run hasn't been settled.
    std::optional<SettlementData> settlementData;
    int index = 0;
    Action<> callback;
};
