#pragma once

#include "Component.h"
#include "foundation/Action.h"
#include "skills/GameSkill.h"

// One skill in a list: seal, name, costs, level and the button that raises it. It shows the skill's tooltip
// while the player looks at it.
class SkillBarView : public stage::Component
{
public:
    // The battler's own bonuses count in the cost.
    void ShowSKill(const GameSkillPtr& gameSkill, const GameBattler& battler);

    Action<const GameSkillPtr&> levelUpCallback;

private:
    void OnMade() override;
    GameSkillPtr skill;
};
