#include "battle/screens/BattlerInfoBar.h"

#include "Figure.h"
#include "model/GameBattler.h"

void BattlerInfoBar::OnMade()
{
    skillIcons = {stage::BindObject(Owner(), "技能栏"), "Prefab/UI/战斗界面/技能图标"};
}

void BattlerInfoBar::ReloadView()
{
    BattlerBar::ReloadView();
    stage::BindObject(Owner(), "同伴").SetActive(battler->IsActor());
    stage::BindObject(Owner(), "敌人").SetActive(battler->IsEnemy());
    if (auto& figure = stage::Bind<stage::Figure>(Owner(), "全身");
        battler->IsEnemy() && figure.Name() != battler->templateData->look)
        figure.Dress(battler->templateData->look);
    skillIcons.Show(battler->GetSkillList(), [this](BattleSkillIcon& icon, const GameSkillPtr& skill)
                    { icon.ShowSkill(skill, battler.Get()); });
}
