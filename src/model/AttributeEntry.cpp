#include "model/AttributeEntry.h"

#include "config/Table.h"
#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"

#include <algorithm>
#include <array>

namespace
{

enum class Kind
{
    None,
    Number,
    Share,
    // A share of what other reductions leave.
    Reduction
};

struct Attribute
{
    AttributeType type;
    std::string_view text;
    Kind kind;
};

constexpr Attribute attributes[] = {
    {AttributeType::HpBase, "基础生命", Kind::Number},
    {AttributeType::HpExtra, "生命", Kind::Number},
    {AttributeType::HpAddition, "生命", Kind::Share},
    {AttributeType::HpRecoverBase, "生命恢复", Kind::Number},
    {AttributeType::HpRecoverAddition, "生命恢复", Kind::Share},
    {AttributeType::MpBase, "基础灵力", Kind::Number},
    {AttributeType::MpExtra, "灵力", Kind::Number},
    {AttributeType::MpAddition, "灵力", Kind::Share},
    {AttributeType::MpRecoverBase, "灵力恢复", Kind::Number},
    {AttributeType::MpRecoverAddition, "灵力恢复", Kind::Share},
    {AttributeType::MpCostAddition, "灵力消耗", Kind::Share},
    {AttributeType::RpExtra, "怒气上限", Kind::Number},
    {AttributeType::RpInitial, "初始怒气", Kind::Number},
    {AttributeType::RpRecover, "怒气恢复", Kind::Number},
    {AttributeType::AtkBase, "基础攻击", Kind::Number},
    {AttributeType::AtkExtra, "攻击", Kind::Number},
    {AttributeType::AtkAddition, "攻击", Kind::Share},
    {AttributeType::DefBase, "基础防御", Kind::Number},
    {AttributeType::DefExtra, "防御", Kind::Number},
    {AttributeType::DefAddition, "防御", Kind::Share},
    {AttributeType::CriBase, "暴击率", Kind::Share},
    {AttributeType::CriAddition, "暴击率倍率", Kind::Share},
    {AttributeType::CriDmgBase, "爆伤", Kind::Share},
    {AttributeType::CriDmgAddition, "爆伤倍率", Kind::Share},
    {AttributeType::AtkSpd, "攻速", Kind::Share},
    {AttributeType::MovePointBase, "移速", Kind::Number},
    {AttributeType::MovePointAddition, "移速", Kind::Share},
    {AttributeType::IgnoreDefBase, "无视防御", Kind::Number},
    {AttributeType::IgnoreDefPercent, "无视防御", Kind::Reduction},
    {AttributeType::DamageBlock, "伤害格挡", Kind::Number},
    {AttributeType::RecoverAddition, "恢复效果", Kind::Share},
    {AttributeType::DmgAddition, "增伤", Kind::Share},
    {AttributeType::DmgReduce, "减伤", Kind::Reduction},
    {AttributeType::PhyDmgAddition, "物理增伤", Kind::Share},
    {AttributeType::PhyDmgReduce, "物理减伤", Kind::Reduction},
    {AttributeType::MagDmgAddition, "法术增伤", Kind::Share},
    {AttributeType::MagDmgReduce, "法术减伤", Kind::Reduction},
    {AttributeType::PoisonDmgAddition, "毒伤加成", Kind::Share},
    {AttributeType::PoisonDmgReduce, "毒伤减免", Kind::Reduction},
    {AttributeType::AtkDmgAddition, "普攻伤害加成", Kind::Share},
    {AttributeType::AtkDmgReduce, "普攻伤害减免", Kind::Reduction},
    {AttributeType::SkillDmgAddition, "技能伤害加成", Kind::Share},
    {AttributeType::SkillDmgReduce, "技能伤害减免", Kind::Reduction},
    {AttributeType::BurnDamageReduce, "灼烧伤害减免", Kind::Reduction},
    {AttributeType::ExpAddition, "杀敌经验", Kind::Share},
    {AttributeType::SkillExpAddition, "技能经验获取", Kind::Share},
    {AttributeType::GoldAddition, "杀敌金钱", Kind::Share},
    {AttributeType::DropItemAddition, "杀敌爆率", Kind::Share},
    {AttributeType::FullStrengthen, "全属性强化", Kind::Number},
    {AttributeType::WindStrengthen, "风属性强化", Kind::Number},
    {AttributeType::FireStrengthen, "火属性强化", Kind::Number},
    {AttributeType::ThunderStrengthen, "雷属性强化", Kind::Number},
    {AttributeType::IceStrengthen, "冰属性强化", Kind::Number},
    {AttributeType::WaterStrengthen, "水属性强化", Kind::Number},
    {AttributeType::FullResist, "全属性抗性", Kind::Number},
    {AttributeType::WindResist, "风属性抗性", Kind::Number},
    {AttributeType::FireResist, "火属性抗性", Kind::Number},
    {AttributeType::ThunderResist, "雷属性抗性", Kind::Number},
    {AttributeType::IceResist, "冰属性抗性", Kind::Number},
    {AttributeType::WaterResist, "水属性抗性", Kind::Number},
    {AttributeType::RoleDmgWarrior, "对侠客造成伤害增加", Kind::Share},
    {AttributeType::RoleDmgAssassin, "对刺客造成伤害增加", Kind::Share},
    {AttributeType::RoleDmgTank, "对铁卫造成伤害增加", Kind::Share},
    {AttributeType::RoleDmgShooter, "对游侠造成伤害增加", Kind::Share},
    {AttributeType::RoleDmgMagician, "对术士造成伤害增加", Kind::Share},
    {AttributeType::RoleDmgReduceWarrior, "受到侠客的伤害减少", Kind::Share},
    {AttributeType::RoleDmgReduceAssassin, "受到刺客的伤害减少", Kind::Share},
    {AttributeType::RoleDmgReduceTank, "受到铁卫的伤害减少", Kind::Share},
    {AttributeType::RoleDmgReduceShooter, "受到游侠的伤害减少", Kind::Share},
    {AttributeType::RoleDmgReduceMagician, "受到术士的伤害减少", Kind::Reduction},
};

const Attribute& Find(AttributeType type)
{
    static const auto byValue = []
    {
        std::array<Attribute, static_cast<std::size_t>(AttributeType::End)> found{};
        for (const Attribute& attribute : attributes)
            found[static_cast<std::size_t>(attribute.type)] = attribute;
        return found;
    }();
    static constexpr Attribute none{};
    const auto value = static_cast<std::size_t>(type);
    return value < byValue.size() ? byValue[value] : none;
}

} // namespace

float AttributeEntry::Addition(float value1, float value2, AttributeType type)
{
    if (Find(type).kind != Kind::Reduction)
        return value1 + value2;
    return 1 - std::max(1 - value1, 0.f) * std::max(1 - value2, 0.f);
}

bool AttributeEntry::IsValueInteger(AttributeType type)
{
    return Find(type).kind == Kind::Number;
}

std::string_view AttributeEntry::GetEntryString(AttributeType type)
{
    return Find(type).text;
}

std::string AttributeEntry::GetEntryListString(const std::vector<AttributeEntry>& entries)
{
    std::string text;
    for (const AttributeEntry& entry : entries)
    {
        text += text.empty() ? "" : "\n";
        text += entry.GetEntryString();
        text += "   " + entry.GetEntryValueString();
    }
    return text;
}

std::vector<AttributeEntry> AttributeEntry::CombineAttributeList(const std::vector<AttributeEntry>& list1,
                                                                 const std::vector<AttributeEntry>& list2)
{
    std::vector<AttributeEntry> combined = list2;
    for (const AttributeEntry& entry : list1)
    {
        const auto same = std::ranges::find(combined, entry.type, &AttributeEntry::type);
        if (same == combined.end())
            combined.push_back(entry);
        else
            same->value += entry.value;
    }
    return combined;
}

std::string AttributeEntry::GetEntryValueString() const
{
    const std::string text =
        IsValueInteger(type) ? NumberText(Truncate(value)) : CommonTools::GetPercentString(value);
    return value >= 0 ? "+" + text : text;
}

void AttributeEntry::MakeValueRoundToInt()
{
    value = IsValueInteger(type) ? Round(value) : Round(value * 1000) / 1000.f;
}

bool ReadCell(std::string_view cell, AttributeEntry& value)
{
    const std::size_t sign = cell.find('=');
    return sign != cell.npos && ReadCell(cell.substr(0, sign), value.type) &&
           ReadCell(cell.substr(sign + 1), value.value);
}
