#include "ui/workshop/BonusText.h"

#include "config/registries/SkillConfig.h"
#include "content/ItemData.h"
#include "model/GameItem.h"

std::string BonusText(const ClaspMasterData& bonus)
{
    const std::string entries = AttributeEntry::GetEntryListString(bonus.entryList);
    const std::string skills = SkillConfig::GetSkillsDescription(bonus.skillList);
    return entries + (entries.empty() || skills.empty() ? "" : "\n") + skills;
}

std::string BonusText(const GameItem& myth)
{
    ClaspMasterData bonus = myth.itemData->mythData;
    std::ranges::copy(myth.mythRandomAttrList, std::back_inserter(bonus.entryList));
    return BonusText(bonus);
}
