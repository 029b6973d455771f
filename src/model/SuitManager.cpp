#include "model/SuitManager.h"

#include "config/Table.h"
#include "config/names/SuitType.h"
#include "skills/GameSkill.h"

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
    own.skills.clear();
    for (const SkillIndex index : skillIndexes)
        own.skills.push_back(std::make_shared<GameSkill>(index));
    return own;
}

static std::map<SuitType, SuitData> ReadSuits()
{
    struct Tier : SuitAttr
    {
        SuitType set{};
        std::string title;
    };
    std::map<SuitType, SuitData> suits;
    for (const Tier& tier : ReadTable<Tier>("suits", {{Key("set"), &Tier::set},
                                                      {"title", &Tier::title},
                                                      {Key("pieces"), &Tier::triggerCount},
                                                      {"bonuses", &Tier::attrEntries},
                                                      {"skill", &Tier::skillIndexes}}))
    {
        SuitData& suit = suits[tier.set];
        if (suit.name.empty())
            suit.name = tier.title.empty() ? std::string(NameOf(tier.set)) : tier.title;
        suit.suitAttrList.push_back(tier);
    }
    return suits;
}

const SuitData& SuitManager::GetSuitData(SuitType type)
{
    static const auto suits = ReadSuits();
    static const SuitData none{"套装", {}};
    const auto suit = suits.find(type);
    return suit == suits.end() ? none : suit->second;
}

static const ReadAtStart atStart([] { SuitManager::GetSuitData(SuitType::Null); });
