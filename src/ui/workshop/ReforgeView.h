#pragma once

#include "ui/workshop/WorkView.h"

class SegmentControl;

// Lets a piece take over affixes, place by place, from another of its kind, which is lost.
class ReforgeView : public WorkView
{
private:
    bool Accepts(Slot slot, const GameItemPtr& item, bool showToast) const override;
    void Pick(Slot slot) override;
    bool ShowWork() override;
    void Work() override;
    // The choice at a place: 0 keeps the piece's affix, 1 takes the material's.
    SegmentControl& GetSegmentControl(std::size_t index);

    std::vector<SegmentControl*> segmentControls;
    std::pair<GameItemPtr, GameItemPtr> compared; // the pieces that the choices are for
};
