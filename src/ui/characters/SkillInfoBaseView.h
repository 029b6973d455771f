#pragma once

#include "Component.h"
#include "Geometry.h"

class GameSkill;

// The texts about a skill. It fills whichever of these labels lie below it, and hides those without a text:
// 名称, 类别, 消耗, 冷却, 说明, 等级, 经验.
class SkillInfoBaseView : public stage::Component
{
public:
    static constexpr stage::Color mpColor = stage::Color::Hex(0x0691ff),
                                  rpColor = stage::Color::Hex(0xfff407);

    void ShowInfo(const GameSkill& skill);
    // As it would read at another level; its experience stays the real one.
    void ShowInfo(const GameSkill& skill, int level);
};
