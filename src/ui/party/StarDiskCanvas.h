#pragma once

#include "foundation/views/View.h"
#include "state/progress/StarDiskDraft.h"

class StarDiskCell;

// The star chart. The player works on a copy of the party's levels, which takes effect once it is saved.
class StarDiskCanvas : public ViewOf<StarDiskCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/星图/星图Canvas";
    static constexpr bool lasting = false;

    static void ShowView();

private:
    void OnMade() override;
    bool OnInput() override;
    void HearKeysOnStars();
    void DrawLines();

    void RefreshView();
    void UpdateSelectItemView();
    void UpdateGoldCost();

    void SelectStarCell(StarDiskCell* cell);
    void OnClickLevelUp();
    void OnClickLevelDown();
    void OnClickSave();
    void OnClickReset();
    // Asks first if something isn't saved.
    void Exit();

    StarDiskDraft chart;
    std::map<StarDiskIndex, StarDiskCell*> starDiskCells;
    StarDiskCell* selectStarCell = nullptr;
};
