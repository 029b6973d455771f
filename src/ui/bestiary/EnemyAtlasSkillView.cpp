#include "ui/bestiary/EnemyAtlasSkillView.h"

#include "Button.h"
#include "ScrollView.h"
#include "battle/screens/BattleSkillIcon.h"
#include "skills/GameSkill.h"
#include "state/progress/Bestiary.h"

using namespace stage;

void EnemyAtlasSkillView::OnMade()
{
    battleSkillIcons = {Owner(), "Prefab/UI/战斗界面/技能图标"};
}

void EnemyAtlasSkillView::ShowEnemy(const EnemyData& kind)
{
    battleSkillIcons.Show(Bestiary::SkillsOf(kind),
                          [](BattleSkillIcon& icon, SkillIndex skill)
                          {
                              icon.ShowSkill(std::make_shared<GameSkill>(skill));
                              icon.Owner().Get<Button>(); // makes it a control for the arrow keys
                          });
    Owner().Get<ScrollView>().SetPosition({0, 1});
}
