#pragma once

#include "Component.h"

// Shows its sprite, or all that its camera sees, in other colours. The values are those of stage::HueShift.
// Nobody uses this effect yet.
class HueShiftEffect : public stage::Component
{
public:
    float hue = 0, saturation = 1, value = 1, grayAmount = 0;
    bool invertColor = false;

private:
    void OnFrame() override;
};
