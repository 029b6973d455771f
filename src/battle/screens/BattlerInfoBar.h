#pragma once

#include "battle/screens/BattleSkillIcon.h"
#include "battle/screens/BattlerBar.h"
#include "foundation/views/View.h"

class BattleCrtl;

// Describes a selected unit that takes no command: an enemy, or a companion who has acted. It keeps to a
// place where it hides nobody, or as few as can be.
class BattlerInfoBar : public BattlerBar
{
public:
    explicit BattlerInfoBar(const BattleCrtl& battle_) : battle(battle_) {}

private:
    void OnMade() override;
    void ReloadView() override;
    void ShowFoe();
    void OnLateFrame() override;
    void KeepTo(stage::Vec2 place);
    // How many units it would hide there. The unit that it describes counts for more than all others.
    int HiddenAt(stage::Vec2 place) const;

    const BattleCrtl& battle;
    stage::Vec2 place{1, 0}; // as a share of the view, counted from the lower left
    CellList<BattleSkillIcon> skillIcons;
};
