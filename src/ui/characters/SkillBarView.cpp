#include "ui/characters/SkillBarView.h"

#include "Button.h"
#include "Label.h"
#include "PictureBox.h"
#include "foundation/Numbers.h"
#include "foundation/views/Hover.h"
#include "ui/characters/SkillInfoView.h"

using namespace stage;

static void ShowCost(Object& group, int cost)
{
    group.SetActive(cost > 0);
    Bind<Label>(group, "数值").SetText(NumberText(cost));
}

void SkillBarView::OnMade()
{
    OnClick(Owner(), "技能升级", [this] { Run(levelUpCallback, skill); });
    Hover& hover = Owner().Get<Hover>();
    hover.entered = [this]
    {
        SkillInfoView::ShowInfoView(*skill, Owner());
    };
    hover.left = SkillInfoView::HideInfoView;
}

void SkillBarView::ShowSKill(const GameSkillPtr& gameSkill, const GameBattler& battler)
{
    skill = gameSkill;
    Bind<PictureBox>(Owner(), "图标").Show(skill->skillData->iconSprite());
    Bind<Label>(Owner(), "名称").SetText(skill->Name());
    Bind<Label>(Owner(), "类别").SetText(NameOf(skill->skillData->skillType()));
    ShowCost(BindObject(Owner(), "灵力"), skill->GetMpCost(battler));
    ShowCost(BindObject(Owner(), "怒气"), skill->RP());

    const bool grows = skill->skillData->maxLevel > 1;
    Bind<Label>(Owner(), "等级").SetText(grows ? "Lv" + NumberText(skill->level) : "");
    Button& levelUpButton = Bind<Button>(Owner(), "技能升级");
    levelUpButton.Owner().SetActive(grows);
    levelUpButton.SetInteractable(!skill->IsMaxLevel());
    Bind<Label>(levelUpButton.Owner(), "Text").SetText(skill->IsMaxLevel() ? "Max" : "升级");
}
