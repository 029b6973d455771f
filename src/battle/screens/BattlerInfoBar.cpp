#include "battle/screens/BattlerInfoBar.h"

#include "Box.h"
#include "Canvas.h"
#include "battle/BattleField.h"
#include "battle/screens/BattlerFigure.h"
#include "foundation/CommonTools.h"
#include "model/GameBattler.h"

using namespace stage;

constexpr float rim = 30;

void BattlerInfoBar::OnMade()
{
    skillIcons = {BindObject(Owner(), "技能栏"), "Prefab/UI/战斗界面/技能图标"};
}

void BattlerInfoBar::ReloadView()
{
    BattlerBar::ReloadView();
    skillIcons.Show(battler->GetSkillList(), [this](BattleSkillIcon& icon, const GameSkillPtr& skill)
                    { icon.ShowSkill(skill, battler.Get()); });
}

void BattlerInfoBar::OnLateFrame()
{
    if (!battler || !HidesSomebody(corner))
        return;
    for (const Vec2 other : {Vec2{1, 0}, Vec2{1, 1}, Vec2{0, 0}})
        if (!HidesSomebody(other))
            return KeepTo(other);
}

void BattlerInfoBar::KeepTo(Vec2 corner_)
{
    corner = corner_;
    Box& box = Owner().Get<Box>();
    box.SetPivot(corner);
    box.Tie({.least = corner, .most = corner, .offset = Vec2{1, 1} * rim - corner * (2 * rim)});
}

bool BattlerInfoBar::HidesSomebody(Vec2 there) const
{
    const Vec2 view = Owner().Parent()->Get<Box>().Size(), size = Owner().Get<Box>().Size();
    const Vec2 room{view.x - size.x, view.y - size.y};
    const Rect own{there.x * room.x - view.x / 2, there.y * room.y - view.y / 2, size.x, size.y};
    bool hides = false;
    const auto look = [&](const GameBattler& other)
    {
        const BattlerFigure& figure = BattlerFigure::Of(other);
        const Vec2 feet = CommonTools::WorldToCanvasPosition(figure.Owner().position);
        const Vec2 top = CommonTools::WorldToCanvasPosition(figure.Top());
        constexpr float half = 90;
        hides = hides || !own.Cut({feet.x - half, feet.y, 2 * half, top.y - feet.y}).Empty();
    };
    BattleField::EachAlive(*battler, TargetType::Both, look);
    return hides;
}
