#include "skills/SkillData.h"

#include "config/names/SkillType.h"

SkillType SkillData::skillType() const
{
    if (!isActive)
        return SkillType::被动;
    if (isAttack)
        return SkillType::普攻;
    return isStunt ? SkillType::绝招 : SkillType::招式;
}

std::string SkillData::iconSprite() const
{
    static constexpr const char* leathers[] = {"墨", "靛", "朱", "绿"}; // by SkillType
    return std::string("UIResource/印章/") + leathers[static_cast<int>(skillType())] + "/" + skillName;
}
