#include "config/SkillConfig.h"

#include "Log.h"

SkillConfig::SkillConfig()
{
    for (const SkillIndex index : Members<SkillIndex>())
        skillDic[index].index = index;
}

const SkillData& SkillConfig::GetSkillData(SkillIndex skillIndex)
{
    const auto& skills = GetInstance().skillDic;
    const auto skill = skills.find(skillIndex);
    if (skill != skills.end())
        return skill->second;
    stage::Log::Error("no such skill: ", static_cast<int>(skillIndex));
    return skills.at(SkillIndex::Null);
}
