#include "ui/workshop/BonusText.h"

#include "config/registries/SkillConfig.h"
#include "content/ItemData.h"
#include "model/GameItem.h"

static std::string Joined(const std::vector<AttributeEntry>& list, const std::string& skills)
{
    const std::string entries = AttributeEntry::GetEntryListString(list);
    return entries + (entries.empty() || skills.empty() ? "" : "\n") + skills;
}

std::string BonusText(const ClaspMasterData& bonus)
{
    return Joined(bonus.entryList, SkillConfig::GetSkillsDescription(bonus.skillList));
}

std::string BonusText(const GameItem& myth)
{
    std::vector<AttributeEntry> entries = myth.itemData->mythData.entryList;
    std::ranges::copy(myth.mythRandomAttrList, std::back_inserter(entries));
    return Joined(entries, SkillConfig::GetSkillsDescription(myth.GetMythSkills()));
}
