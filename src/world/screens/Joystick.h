#pragma once

#include "PointerTarget.h"

// A knob in a ring, for a thumb. It sits on the ring, whose child "钮" is the knob.
class Joystick : public stage::PointerTarget
{
public:
    // How far it is pushed: 1 at the ring, y upwards; 0 when it is let go.
    stage::Vec2 Axes() const;

private:
    void OnFrame() override;
    bool OnPress(int button) override { return button == 0; }
    bool OnDragBegin() override { return true; }
    float Reach() const;
};
