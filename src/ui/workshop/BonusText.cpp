#include "ui/workshop/BonusText.h"

#include "config/registries/SkillConfig.h"
#include "content/ItemData.h"
#include "model/GameItem.h"

static std::string Joined(const std::string& above, const std::string& below)
{
    return above + (above.empty() || below.empty() ? "" : "\n") + below;
}

std::string BonusText(const ClaspMasterData& bonus)
{
    return Joined(AttributeEntry::GetEntryListString(bonus.entryList),
                  SkillConfig::GetSkillsDescription(bonus.skillList));
}

std::string BonusText(const ItemData& myth)
{
    return Joined(BonusText(myth.mythData), myth.equipConditions.GetEquipmentConditionsString());
}

std::string BonusText(const GameItem& myth)
{
    std::vector<AttributeEntry> entries = myth.itemData->mythData.entryList;
    std::ranges::copy(myth.mythRandomAttrList, std::back_inserter(entries));
    const std::string bonus = Joined(AttributeEntry::GetEntryListString(entries),
                                     SkillConfig::GetSkillsDescription(myth.GetMythSkills()));
    return Joined(bonus, myth.itemData->equipConditions.GetEquipmentConditionsString());
}
