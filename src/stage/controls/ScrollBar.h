#pragma once

#include "Control.h"

namespace stage
{

class ScrollView;

// Lies at the right of a scroll view, shows how much of its content can be seen, and moves it. Gone while all
// can be seen.
class ScrollBar : public Control
{
public:
    ScrollBar() { dragsAtOnce = true; }

    bool OnPress(int button) override;
    bool OnDragBegin() override { return true; }
    void OnDrag(Vec2) override;
    void Draw(Painter& painter, const Affine& place) override;

private:
    ScrollView& View() const;
    // The share of the bar that the handle takes; 1 if there is nothing to scroll.
    float HandleShare() const;
    // How high the pointer is on the bar: 0 at its lower end, 1 at the upper one.
    float PointerHeight() const;

    float grip = 0; // how high above the handle's lower edge it was taken, as a share of the bar
};

} // namespace stage
