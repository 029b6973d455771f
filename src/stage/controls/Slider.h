#pragma once

#include "Control.h"
#include "Event.h"

namespace stage
{

// A value on a bar, from left to right.
class Slider : public Control
{
public:
    Slider() { dragsAtOnce = true; }

    float Value() const { return value; }
    // Both keep the value within the range, and tell `changed` if it changes.
    void Set(float to);
    void SetRange(float from, float to);
    float Least() const { return least; }
    float Most() const { return most; }
    // Whole numbers only.
    bool whole = false;
    Event<float> changed;

    // `face` is the bar.
    ControlFace filling, knob;

    bool OnPress(int button) override;
    bool OnDragBegin() override { return true; }
    void OnDrag(Vec2) override { FollowPointer(); }
    void Draw(Painter& painter, const Affine& place) override;

private:
    void FollowPointer();
    float value = 0, least = 0, most = 1;
};

} // namespace stage
