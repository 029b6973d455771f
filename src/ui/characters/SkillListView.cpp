#include "ui/characters/SkillListView.h"

#include "foundation/views/ToastManager.h"
#include "model/GameBattler.h"

void SkillListView::OnMade()
{
    skillBarList = {Owner(), "Prefab/UI/人物信息/技能框"};
}

void SkillListView::ShowSkillList(const GameBattler& battler)
{
    skillBarList.Show(battler.GetSkillList(),
                      [&](SkillBarView& bar, const GameSkillPtr& skill)
                      {
                          bar.ShowSKill(skill, battler);
                          bar.levelUpCallback = std::bind_front(&SkillListView::LevelUp, this);
                      });
}

void SkillListView::LevelUp(const GameSkillPtr& skill) const
{
    if (levelUpCallback)
        levelUpCallback(skill);
    else
        ToastManager::ShowToast("队伍中的角色才能升级技能！");
}
