#include "config/registries/SkillConfig.h"

#include "skills/GameSkill.h"

std::string SkillConfig::GetSkillsDescription(const std::vector<std::shared_ptr<GameSkill>>& skills)
{
    std::string text;
    for (const GameSkillPtr& skill : skills)
        text += (text.empty() ? "" : "\n") + skill->GetDescription();
    return text;
}

std::string SkillConfig::GetSkillsDescription(const std::vector<SkillIndex>& skillIndexes)
{
    std::vector<GameSkillPtr> skills;
    for (const SkillIndex index : skillIndexes)
        skills.push_back(std::make_shared<GameSkill>(index));
    return GetSkillsDescription(skills);
}
