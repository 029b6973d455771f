#include "ui/characters/SkillInfoBaseView.h"

#include "Label.h"
#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"
#include "skills/GameSkill.h"

static std::string Consumption(const SkillData& data, int level)
{
    const int mp = Truncate(data.mpCostList.At(level)), rp = Truncate(data.rpCostList.At(level));
    std::string text;
    if (mp > 0)
        text = CommonTools::GetColorTextString(SkillInfoBaseView::mpColor, "灵力 " + NumberText(mp));
    if (rp > 0)
        text += (mp > 0 ? "   " : "") +
                CommonTools::GetColorTextString(SkillInfoBaseView::rpColor, "怒气 " + NumberText(rp));
    return text.empty() ? "" : "消耗：" + text;
}

static std::string Experience(const GameSkill& skill)
{
    if (skill.IsMaxLevel())
        return "0";
    return NumberText(Truncate(skill.exp)) + "/" + NumberText(skill.LevelUpExp());
}

void SkillInfoBaseView::ShowInfo(const GameSkill& skill)
{
    ShowInfo(skill, skill.level);
}

void SkillInfoBaseView::ShowInfo(const GameSkill& skill, int level)
{
    const auto write = [this](const char* name, std::string_view text)
    {
        if (stage::Object* label = Owner().Search(name))
        {
            label->Get<stage::Label>().SetText(text);
            label->SetActive(!text.empty());
        }
    };
    const SkillData& data = *skill.skillData;
    const int coolDown = Truncate(data.coolDownList.At(level));
    write("名称", skill.Name());
    write("类别", NameOf(data.skillType()));
    write("消耗", Consumption(data, level));
    write("冷却", coolDown > 0 ? "冷却：" + NumberText(coolDown) : "");
    write("说明", skill.GetDescription(level - skill.level));
    write("等级", "等级：" + (level >= data.maxLevel ? "Max" : NumberText(level)));
    write("经验", "经验：" + Experience(skill));
}
