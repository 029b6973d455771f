#include "ui/workshop/BonusText.h"

#include "config/registries/SkillConfig.h"
#include "content/ItemData.h"

std::string BonusText(const ClaspMasterData& bonus)
{
    const std::string entries = AttributeEntry::GetEntryListString(bonus.entryList);
    const std::string skills = SkillConfig::GetSkillsDescription(bonus.skillList);
    return entries + (entries.empty() || skills.empty() ? "" : "\n") + skills;
}
