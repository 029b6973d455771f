#pragma once

#include "battle/screens/BattleSkillIcon.h"
#include "battle/screens/BattlerBar.h"
#include "foundation/views/View.h"

// Describes a selected unit that takes no command: an enemy, or a companion who has acted.
class BattlerInfoBar : public BattlerBar
{
private:
    void OnMade() override;
    void ReloadView() override;

    CellList<BattleSkillIcon> skillIcons;
};
