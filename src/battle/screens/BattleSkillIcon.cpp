#include "battle/screens/BattleSkillIcon.h"

#include "Button.h"
#include "Label.h"
#include "PictureBox.h"
#include "Templates.h"
#include "foundation/views/Hover.h"
#include "model/GameBattler.h"
#include "ui/characters/SkillInfoView.h"

using namespace stage;

// A cooldown from here on lasts for the rest of the battle.
static constexpr int forGood = 999;

static void ShowCost(Label& label, int cost)
{
    label.SetText(std::to_string(cost));
    label.Owner().SetActive(cost >= 1);
}

void BattleSkillIcon::OnMade()
{
    Hover& hover = Owner().Get<Hover>();
    hover.entered = [this]
    {
        const Button* button = Owner().FindAbove<Button>();
        if (gameSkill)
            SkillInfoView::ShowInfoView(*gameSkill, button ? button->Owner() : Owner());
    };
    hover.left = SkillInfoView::HideInfoView;
}

void BattleSkillIcon::ShowSkill(const GameSkillPtr& skill, const GameBattler* battler)
{
    gameSkill = skill;
    const int mp = battler ? skill->GetMpCost(*battler)
                           : static_cast<int>(skill->skillData->mpCostList.At(skill->level));
    Bind<PictureBox>(Owner(), "图标").Show(skill->skillData->iconSprite());
    ShowCost(Bind<Label>(Owner(), "灵力消耗"), mp);
    ShowCost(Bind<Label>(Owner(), "怒气消耗"), skill->RP());

    const int rounds = skill->currentCD;
    if (rounds >= forGood)
        Darken(1, "");
    else if (rounds > 0)
        Darken(static_cast<float>(rounds) / static_cast<float>(std::max(skill->CD(), rounds)),
               "<size=100>" + std::to_string(rounds));
    else if (battler && battler->GetMp() < mp)
        Darken(1, "<color=#7cc8ff>灵力不足");
    else if (battler && battler->GetRp() < skill->RP())
        Darken(1, "<color=#f0bc44>怒气不足");
    else
        Darken(0, "");
}

void BattleSkillIcon::Darken(float share, const std::string& reason)
{
    Bind<PictureBox>(Owner(), "冷却").amount = share;
    Bind<Label>(Owner(), "冷却字").SetText(reason);
    // The seal's own letters would show through those of the reason.
    Bind<PictureBox>(Owner(), "图标").tint = reason.empty() ? Color{} : Color{0.55f, 0.55f, 0.55f, 1};
}
