#include "battle/screens/BattlerInfoBar.h"

#include "model/GameBattler.h"

void BattlerInfoBar::OnMade()
{
    skillIcons = {stage::BindObject(Owner(), "技能栏"), "Prefab/UI/战斗界面/技能图标"};
}

void BattlerInfoBar::ReloadView()
{
    BattlerBar::ReloadView();
    skillIcons.Show(battler->GetSkillList(), [this](BattleSkillIcon& icon, const GameSkillPtr& skill)
                    { icon.ShowSkill(skill, battler.Get()); });
}
