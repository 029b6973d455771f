#include "model/SuitManager.h"

#include <map>

float SuitAttr::GetAttrValue(AttributeType type) const
{
    float value = 0;
    for (const AttributeEntry& entry : attrEntries)
        if (entry.type == type)
            value = AttributeEntry::Addition(value, entry.value, type);
    return value;
}

SuitAttr SuitAttr::CreateAttr() const
{
    SuitAttr own = *this;
    for (const SkillIndex index : skillIndexes)
        own.skills.push_back(std::make_shared<GameSkill>(index));
    return own;
}

const SuitData& SuitManager::GetSuitData(SuitType type)
{
    static std::map<SuitType, SuitData> suits;
    return suits[type];
}
