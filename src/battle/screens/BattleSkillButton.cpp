#include "battle/screens/BattleSkillButton.h"

#include "Button.h"
#include "Label.h"
#include "Templates.h"
#include "battle/screens/BattleSkillIcon.h"

using namespace stage;

void BattleSkillButton::OnMade()
{
    glow = &BindObject(Owner(), "选中");
    Owner().Get<Button>().clicked.Add([this] { Run(callback, gameSkill); });
}

void BattleSkillButton::ShowSkill(const GameBattler& battler, const GameSkillPtr& skill,
                                  const std::string& key)
{
    gameSkill = skill;
    Owner().name = skill->Name();
    Bind<BattleSkillIcon>(Owner(), "技能").ShowSkill(skill, &battler);
    // A passive skill can't be used.
    BindObject(Owner(), "按键").SetActive(!key.empty() && skill->skillData->isActive);
    Bind<Label>(Owner(), "键名").SetText(key);
}

void BattleSkillButton::ShowChoice(const GameSkillPtr& aimed)
{
    glow->SetActive(aimed == gameSkill);
}
