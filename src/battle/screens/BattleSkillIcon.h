#pragma once

#include "Component.h"

#include <memory>
#include <string>

class GameBattler;
class GameSkill;

// A skill's seal with its costs. While the skill can't be used, the seal is dark and says why. It has a
// tooltip. It sits on the layout "Prefab/UI/战斗界面/技能图标".
class BattleSkillIcon : public stage::Component
{
public:
    // Without a battler it tells the cooldown and the plain costs.
    void ShowSkill(const std::shared_ptr<GameSkill>& skill, const GameBattler* battler = nullptr);

private:
    void OnMade() override;
    void Darken(float share, const std::string& reason);

    std::shared_ptr<GameSkill> gameSkill;
};
