#pragma once

#include "Component.h"

// A piece of scenery on a battle map. It takes the depth of the cell on which it stands when it is added, so
// that units pass before and behind it.
class BattleMapItem : public stage::Component
{
public:
    explicit BattleMapItem(float offset_ = 0) : offset(offset_) {}

private:
    void OnMade() override;

    float offset; // added to the depth
};
