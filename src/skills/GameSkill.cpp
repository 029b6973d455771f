#include "skills/GameSkill.h"

#include "config/SkillConfig.h"
#include "foundation/Numbers.h"
#include "model/GameBattler.h"

#include <algorithm>

GameSkill::GameSkill(SkillIndex index_, int level_)
    : level(level_), index(index_), skillData(&SkillConfig::GetSkillData(index_))
{
}

void GameSkill::Loaded()
{
    skillData = &SkillConfig::GetSkillData(index);
}

int GameSkill::GetMpCost(const GameBattler& battler) const
{
    const auto cost = static_cast<float>(SkillData::AtLevel(skillData->mpCostList, level));
    return std::max(Round((1 + battler.GetMpCostAddition()) * cost), 0);
}

void GameSkill::SkillStart(GameBattler& caster_, std::vector<GameBattler*> targets, SquareManager* square,
                           Action<> finished)
{
    caster = &caster_;
    targetList = std::move(targets);
    targetSquare = square;
    callback = std::move(finished);
    if (skillData->hooks.SkillStart)
        skillData->hooks.SkillStart(*this);
    else
        Run(callback);
}
