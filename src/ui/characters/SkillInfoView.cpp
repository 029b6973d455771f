#include "ui/characters/SkillInfoView.h"

#include "foundation/views/Floating.h"
#include "skills/GameSkill.h"
#include "ui/characters/SkillInfoBaseView.h"
#include "ui/characters/SkillScopeSquareManager.h"

using namespace stage;

void SkillInfoView::ShowInfoView(const GameSkill& gameSkill, Object& control)
{
    Floating::PlaceAbove(GetInstance().ShowInfo(gameSkill), control.Get<Box>());
}

void SkillInfoView::ShowInfoView(const GameSkill& gameSkill, Vec2 pos)
{
    Floating::PlaceOn(GetInstance().ShowInfo(gameSkill), pos);
}

void SkillInfoView::HideInfoView()
{
    if (SkillInfoView* view = Newest())
        view->Hide();
}

Box& SkillInfoView::ShowInfo(const GameSkill& skill)
{
    Show();
    Owner().Get<SkillInfoBaseView>().ShowInfo(skill);
    BindObject(Owner(), "范围").SetActive(skill.skillData->isActive);
    if (skill.skillData->isActive)
    {
        Bind<SkillScopeSquareManager>(Owner(), "施放范围").ShowSkillCastScope(skill);
        Bind<SkillScopeSquareManager>(Owner(), "作用范围").ShowSkillTargetScope(skill);
    }
    return Bind<Box>(Owner(), "浮框");
}
