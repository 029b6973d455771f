#pragma once

#include "battle/screens/BattleSkillIcon.h"
#include "battle/screens/BattlerBar.h"
#include "foundation/views/View.h"

// Describes a selected unit that takes no command: an enemy, or a companion who has acted. It keeps to a
// corner where nobody stands, if there is one.
class BattlerInfoBar : public BattlerBar
{
private:
    void OnMade() override;
    void ReloadView() override;
    void OnLateFrame() override;
    void KeepTo(stage::Vec2 corner);
    bool HidesSomebody(stage::Vec2 corner) const;

    stage::Vec2 corner{1, 0}; // of the view, counted from the lower left
    CellList<BattleSkillIcon> skillIcons;
};
