#pragma once

#include "foundation/views/View.h"
#include "state/progress/GameFetter.h"

class BattleFetterIcon;

// The bonds of a group, in battle and in the line-up. Add it to a row, a column or a grid; an entry is
// 124 × 180.
class BattleFetterView : public stage::Component
{
public:
    void ShowGameFetters(const std::vector<GameFetter>& gameFetters);

private:
    void OnMade() override;

    CellList<BattleFetterIcon> battleFetterIcons;
};
