#pragma once

#include "Component.h"
#include "foundation/Action.h"
#include "skills/GameSkill.h"

// A skill on the operation bar, with its key. It glows while it is being aimed.
class BattleSkillButton : public stage::Component
{
public:
    // `key` is empty for a skill that has none.
    void ShowSkill(const GameBattler& battler, const GameSkillPtr& skill, const std::string& key);
    void ShowChoice(const GameSkillPtr& aimed);

    Action<const GameSkillPtr&> callback;

private:
    void OnMade() override;

    GameSkillPtr gameSkill;
    stage::Object* glow = nullptr;
};
