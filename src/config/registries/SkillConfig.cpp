#include "config/registries/SkillConfig.h"

#include "Log.h"
#include "config/GameConfig.h"
#include "config/Table.h"
#include "config/names/SkillIndex.h"
#include "config/registries/StateConfig.h"
#include "foundation/Numbers.h"
#include "skills/Families.h"

static int Number(const SkillData& skill)
{
    return static_cast<int>(skill.index);
}

// The number says what kind of skill it is.
static void Classify(SkillData& skill)
{
    const int number = Number(skill);
    const bool isItem = number >= 3000 && number < 4000;
    skill.isAttack = number >= 0 && number < 1000;
    skill.isActive = (number >= 0 && number < 2000) || isItem;
}

// Techniques and ultimates are learned by using them.
static void TeachByUse(SkillData& skill)
{
    static constexpr int ultimate[] = {800,  1000,  2000,  2500,  4000,  4800, 6000,
                                       7000, 10000, 12000, 18000, 20000, 50000};
    skill.isStunt = Number(skill) % 2 == 1;
    skill.maxLevel = LevelList::highest;
    if (skill.expGainValue == 0)
        skill.expGainValue = skill.isStunt ? 10 : 5;
    for (const int exp : ultimate)
        skill.levelUpExpList.push_back(skill.isStunt ? exp : Round(static_cast<float>(exp) * 0.6f));
}

void SkillConfig::ReadSkills(const std::string& table, Homes& homes)
{
    const auto value = [](std::size_t position)
    {
        return [position](SkillData& row) -> auto&
        {
            return row.valueLists[position];
        };
    };
    const auto check = [&](const SkillData& row)
    {
        const auto [home, isFirst] = homes.emplace(row.index, table);
        return isFirst ? ""
                       : "技能重复index = " + std::string(NameOf(row.index)) + "---item1：" + home->second +
                             "---item2：" + table;
    };
    for (SkillData& skill : ReadThings<SkillData>(table,
                                                  {{"name", &SkillData::index},
                                                   {"title", &SkillData::skillName},
                                                   {"cooldown", &SkillData::coolDownList},
                                                   {"warmUp", &SkillData::warnUpList},
                                                   {"rage", &SkillData::rpCostList},
                                                   {"mp", &SkillData::mpCostList},
                                                   {"V1", value(0)},
                                                   {"V2", value(1)},
                                                   {"V3", value(2)},
                                                   {"V4", value(3)},
                                                   {"V5", value(4)},
                                                   {"V6", value(5)},
                                                   {"aim", &SkillData::castingScope},
                                                   {"hits", &SkillData::targetScope},
                                                   {"square", &SkillData::targetSquareType},
                                                   {"whom", &SkillData::targetType},
                                                   {"effect", &SkillData::effectType},
                                                   {"asAttack", &SkillData::asAttack},
                                                   {"exp", &SkillData::expGainValue},
                                                   {"immune", &SkillData::immuneList},
                                                   {"ignoreZOC", &SkillData::ignoreZOC},
                                                   {"reach", &SkillData::changeMaxDistance},
                                                   {"text", &SkillData::description}},
                                                  check))
        skillDic[skill.index] = std::move(skill);
    NameMissingNumbers(table);
}

SkillConfig::SkillConfig()
{
    for (const SkillIndex index : Members<SkillIndex>())
        skillDic[index].index = index;
    Homes homes;
    ReadSkills("skills", homes);
    for (auto& [index, skill] : skillDic)
        if (!skill.mpCostList.values.empty())
            TeachByUse(skill);
    ReadSkills("foe_skills", homes);
    ReadSkills("passives", homes);
    ReadSkills("foe_passives", homes);
    ReadSkills("equipment_skills", homes);

    for (const auto family : skillFamilies)
        for (const auto& [index, hooks] : family())
            if (!homes.contains(index))
                stage::Log::Error("no table has a row for the skill ", NameOf(index));
            else if (!skillDic[index].hooks.Merge(hooks))
                stage::Log::Error("two rows of the skill families set the same hook of ", NameOf(index));
    for (auto& [index, skill] : skillDic)
    {
        Classify(skill);
        if (skill.skillName.empty())
            skill.skillName = NameOf(index);
        // A skill that is aimed at a free cell can be used even if it hits nobody.
        skill.targetCanEmpty = skill.targetSquareType == TargetSquareType::Space;
    }
    for (auto& [index, skill] : skillDic)
        FillNames(skill.description);
}

// "剑意" is the name of that skill or state, "引雷.rounds" the rounds that a state lasts, "引雷.stacks"
// how often it can be piled up. Nothing for other marks.
std::string SkillConfig::Meaning(std::string_view mark) const
{
    const std::size_t dot = mark.find('.');
    const auto state = Parse<StateIndex>(mark.substr(0, dot));
    if (state && mark.ends_with(".rounds"))
        return NumberText(StateConfig::getStateData(*state)->duration);
    if (state && mark.ends_with(".stacks"))
        return NumberText(StateConfig::getStateData(*state)->maxCount);
    if (dot != mark.npos)
        return "";
    if (const auto skill = Parse<SkillIndex>(mark))
        return GameConfig::GetConspicuousText(skillDic.at(*skill).skillName);
    return state ? GameConfig::GetConspicuousText(StateConfig::getStateData(*state)->Name()) : "";
}

void SkillConfig::FillNames(std::string& text) const
{
    for (std::size_t end = text.find(']'); end != text.npos; end = text.find(']', end + 1))
    {
        const std::size_t begin = text.rfind('[', end) + 1;
        const std::string meaning = Meaning(std::string_view(text).substr(begin, end - begin));
        if (begin == 0 || meaning.empty())
            continue;
        text.replace(begin - 1, end + 2 - begin, meaning);
        end = begin + meaning.size() - 2;
    }
}

static const ReadAtStart atStart([] { SkillConfig::GetInstance(); });

const SkillData& SkillConfig::GetSkillData(SkillIndex skillIndex)
{
    const auto& skills = GetInstance().skillDic;
    const auto skill = skills.find(skillIndex);
    if (skill != skills.end())
        return skill->second;
    stage::Log::Error("no such skill: ", static_cast<int>(skillIndex));
    return skills.at(SkillIndex::Null);
}
