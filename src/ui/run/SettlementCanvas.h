#pragma once

#include "foundation/views/View.h"

#include <array>

class SettlementViewBase;

// The end of a run, on three pages. Opening it scores the run and enters it in the record of finished ones.
class SettlementCanvas : public ViewOf<SettlementCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/通关结算/通关结算Canvas";
    static constexpr bool lasting = false;

    // The callback runs when the player leaves.
    static void ShowCanvas(Action<> callback);

private:
    void OnMade() override;
    bool OnInput() override;
    void Settle();
    void ShowPage(int newPage);
    // The button for the next page; on the last page, the one for leaving.
    stage::Object& Onward() const;
    void OnClickExit();

    std::array<SettlementViewBase*, 3> pages{};
    int page = 0;
    Action<> callback;
};
