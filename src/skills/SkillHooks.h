#pragma once

#include "config/AttributeType.h"

#include <functional>

class GameBattler;
class GameSkill;

// What a skill does to its owner and in battle. Most skills have only a few of these; the first
// argument is always the skill that the hook belongs to.
struct SkillHooks
{
    // A bonus for its owner, asked at every look at the attribute.
    std::function<float(const GameSkill&, const GameBattler& owner, AttributeType)> GetExtraAttr;
    // Its owner has lost HP.
    std::function<void(GameSkill&, GameBattler& owner)> HpReduce;
    // Whether its owner's turn ends when they have acted.
    std::function<bool(GameSkill&, GameBattler& owner)> ActionFinishAfterAct;

    // The performance of a cast, which ends by running the skill's callback.
    std::function<void(GameSkill&)> SkillStart;
    // For what can be taken on the road. False if it had no effect.
    std::function<bool(GameSkill&, GameBattler& target)> UseOutsideBattle;
};
