#pragma once

#include "foundation/InstanceBase.h"
#include "skills/SkillData.h"

#include <map>

// All kinds of skills: their facts from the tables, and what they do from src/skills/.
class SkillConfig : public InstanceBase<SkillConfig>
{
public:
    SkillConfig();

    // An index that is no skill is logged, and one that does nothing stands in for it.
    static const SkillData& GetSkillData(SkillIndex skillIndex);
    // One line for each: at its level, or at the first.
    static std::string GetSkillsDescription(const std::vector<std::shared_ptr<GameSkill>>& skills);
    static std::string GetSkillsDescription(const std::vector<SkillIndex>& skillIndexes);

private:
    // The table that has the row of each skill. A second row is logged and left out.
    using Homes = std::map<SkillIndex, std::string>;
    void ReadSkills(const std::string& table, Homes& homes);
    // What a mark like "[剑意]" in a description stands for.
    std::string Meaning(std::string_view mark) const;
    void FillNames(std::string& text) const;

    std::map<SkillIndex, SkillData> skillDic;
};
