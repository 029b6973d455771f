#pragma once

#include "foundation/InstanceBase.h"
#include "skills/SkillData.h"

#include <map>

// All kinds of skills.
class SkillConfig : public InstanceBase<SkillConfig>
{
public:
    SkillConfig();

    // An index that is no skill is logged, and one that does nothing stands in for it.
    static const SkillData& GetSkillData(SkillIndex skillIndex);

private:
    std::map<SkillIndex, SkillData> skillDic;
};
