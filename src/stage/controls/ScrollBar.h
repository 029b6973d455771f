#pragma once

#include "Control.h"

namespace stage
{

// Shows how much of a scroll view's content can be seen, upright at its right or flat at
// its lower edge, and moves it. Gone while all can be seen.
class ScrollBar : public Control
{
public:
    bool flat = false;

    bool OnPress(int button) override;
    bool OnDragBegin() override { return true; }
    void OnDrag(Vec2 moved) override;
    void Draw(Painter& painter, const Affine& place) override;

private:
    // The share of the bar that the handle takes; 1 if there is nothing to scroll.
    float HandleShare() const;
};

} // namespace stage
