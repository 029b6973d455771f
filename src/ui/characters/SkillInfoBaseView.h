#pragma once

#include "Component.h"
#include "Geometry.h"

class GameSkill;

// What there is to read about a skill. It fills those of these labels that lie below it, and hides the ones
// that stay empty: 名称, 类别, 消耗, 冷却, 说明, 等级, 经验.
class SkillInfoBaseView : public stage::Component
{
public:
    static constexpr stage::Color mpColor = stage::Color::Hex(0x0691ff),
                                  rpColor = stage::Color::Hex(0xfff407);

    void ShowInfo(const GameSkill& skill);
    // As it would read at another level; its experience stays the real one.
    void ShowInfo(const GameSkill& skill, int level);
};
