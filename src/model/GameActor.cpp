#include "model/GameActor.h"

#include "npc/CharacterData.h"

std::string GameActor::Name() const
{
    return CharacterData::Of(index)->Name();
}

Sex GameActor::sex() const
{
    return CharacterData::Of(index)->sex;
}

Wearer GameActor::AsWearer() const
{
    return {index, role(), sex(), actorData().weaponTypes};
}

float GameActor::GetExtraAttr(AttributeType type) const
{
    float value = GameBattler::GetExtraAttr(type);
    const auto add = [&](float more)
    {
        value = AttributeEntry::Addition(value, more, type);
    };
    for (int i = 0; i < breachCount; i++)
        for (const AttributeEntry& entry : actorData().breachAttributes)
            if (entry.type == type)
                add(entry.value);
    equipmentSlots.Each([&](const GameItem& item) { add(item.GetExtraAttr(type)); });
    for (const SuitAttr& tier : equipmentSlots.GetSuitAttrList())
        add(tier.GetAttrValue(type));
    return value;
}

void GameActor::EachSkill(FunctionRef<void(const GameSkillPtr&)> visit) const
{
    GameBattler::EachSkill(visit);
    for (const GameSkillPtr& skill : fetterSkills)
        visit(skill);
    equipmentSlots.Each([&](const GameItem& item) { item.EachSkill(visit); });
    for (const SuitAttr& tier : equipmentSlots.GetSuitAttrList())
        for (const GameSkillPtr& skill : tier.skills)
            visit(skill);
}

void GameActor::BattleEnd()
{
    fetterSkills.clear();
    GameBattler::BattleEnd();
}

float GameActor::GetGrowth(AttributeType type) const
{
    const ActorGrowUpData& growth = actorData().growUpData;
    switch (type)
    {
    case AttributeType::HpBase:
        return ActorData::GetGrowUpValue(level, growth.hpGrowUp1, growth.hpGrowUp2);
    case AttributeType::MpBase:
        return ActorData::GetGrowUpValue(level, growth.mpGrowUp1, growth.mpGrowUp2);
    case AttributeType::AtkBase:
        return ActorData::GetGrowUpValue(level, growth.atkGrowUp1, growth.atkGrowUp2);
    case AttributeType::DefBase:
        return ActorData::GetGrowUpValue(level, growth.defGrowUp1, growth.defGrowUp2);
    case AttributeType::CriBase:
        return ActorData::GetGrowUpValue(level, growth.criRateGrowUp, 0);
    case AttributeType::CriDmgBase:
        return ActorData::GetGrowUpValue(level, growth.criDmgGrowUp, 0);
    case AttributeType::AtkSpd:
        return ActorData::GetGrowUpValue(level, growth.atkSpdGrowUp, 0);
    default:
        return 0;
    }
}

float GameActor::GetCap(AttributeType type) const
{
    switch (type)
    {
    case AttributeType::IgnoreDefPercent:
        return 1;
    case AttributeType::DmgReduce:
    case AttributeType::PhyDmgReduce:
    case AttributeType::MagDmgReduce:
    case AttributeType::AtkDmgReduce:
    case AttributeType::SkillDmgReduce:
        return DmgReduceMax;
    default:
        return GameBattler::GetCap(type);
    }
}
