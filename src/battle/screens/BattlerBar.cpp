#include "battle/screens/BattlerBar.h"

#include "Label.h"
#include "PictureBox.h"
#include "Pointer.h"
#include "battle/screens/StateListView.h"
#include "content/EnemyData.h"
#include "foundation/CommonTools.h"
#include "model/GameActor.h"
#include "model/GameEnemy.h"
#include "ui/characters/AttributeBar.h"

using namespace stage;

static std::string RankOf(const GameBattler& battler)
{
    if (battler.IsActor())
        return "Lv" + std::to_string(static_cast<const GameActor&>(battler).level);
    return static_cast<const GameEnemy&>(battler).enemyData().GradeColorString();
}

static std::string FullNameOf(const GameBattler& battler)
{
    const auto* enemy = dynamic_cast<const GameEnemy*>(&battler);
    return (enemy && enemy->enemyData().mutantFlag ? "魔化·" : "") + battler.Name();
}

void BattlerBar::ShowView(GameBattler& shown)
{
    if (battler.Get() != &shown)
        Pointer::IgnoreUntilSeen(Owner());
    battler = shown;
    attributeChangeAction = shown.attributeChangeActions.Add(*this, [this] { changed = true; });
    Owner().SetActive(true);
    ReloadView();
}

void BattlerBar::HideView()
{
    attributeChangeAction.reset();
    Owner().SetActive(false);
}

void BattlerBar::OnFrame()
{
    if (std::exchange(changed, false) && battler)
        ReloadView();
}

void BattlerBar::ReloadView()
{
    using CommonTools::GetPercentString;
    const GameBattler& unit = *battler;
    const std::pair<const char*, std::string> texts[] = {{"姓名", FullNameOf(unit)},
                                                         {"等级", RankOf(unit)},
                                                         {"定位", std::string(NameOf(unit.role()))},
                                                         {"攻击", std::to_string(unit.GetAtk())},
                                                         {"防御", std::to_string(unit.GetDef())},
                                                         {"暴击", GetPercentString(unit.GetCri())},
                                                         {"爆伤", GetPercentString(unit.GetCriDmg())},
                                                         {"攻速", GetPercentString(unit.GetAtkSpd())},
                                                         {"移动", std::to_string(unit.GetMovePoint())}};
    for (const auto& [label, text] : texts)
        Bind<Label>(Owner(), label).SetText(text);
    if (unit.IsActor())
        Bind<PictureBox>(Owner(), "头像").Show("UIResource/圆像/" + unit.Look());
    Bind<AttributeBar>(Owner(), "属性条").ReloadView(unit);
    Bind<StateListView>(Owner(), "状态").ShowBattlerStates(unit);
}
