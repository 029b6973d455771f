#pragma once

#include "foundation/views/View.h"
#include "ui/characters/SkillBarView.h"

// The skills that somebody has learned, a bar for each. It sits on a <scroll>.
class SkillListView : public stage::Component
{
public:
    void ShowSkillList(const GameBattler& battler);

    // If it isn't set, the bars' buttons show a toast: only members of the party can raise their skills.
    Action<const GameSkillPtr&> levelUpCallback;

private:
    void OnMade() override;
    void LevelUp(const GameSkillPtr& skill) const;
    CellList<SkillBarView> skillBarList;
};
