#include "battle/screens/BattlerInfoBar.h"

#include "Box.h"
#include "Figure.h"
#include "Layout.h"
#include "battle/BattleCrtl.h"
#include "battle/screens/BattlerFigure.h"
#include "foundation/CommonTools.h"
#include "model/GameActor.h"
#include "model/GameEnemy.h"
#include "world/events/EventLook.h"

using namespace stage;

// It leaves a rim free, and the line of buttons and hints along the top.
static Vec2 OffsetAt(Vec2 place)
{
    constexpr float rim = 30, topLine = 170;
    return {rim - place.x * 2 * rim, rim - place.y * (rim + topLine)};
}

void BattlerInfoBar::OnMade()
{
    skillIcons = {BindObject(Owner(), "技能栏"), "Prefab/UI/战斗界面/技能图标"};
}

void BattlerInfoBar::ReloadView()
{
    BattlerBar::ReloadView();
    skillIcons.Show(battler->GetSkillList(), [this](BattleSkillIcon& icon, const GameSkillPtr& skill)
                    { icon.ShowSkill(skill, battler.Get()); });
    BindObject(Owner(), "敌人").SetActive(!battler->IsActor()); // it covers the picture of a companion's head
    if (!battler->IsActor())
        ShowFoe();
    // Now, or a panel that has just come up would show for a frame where it was last.
    RebuildLayout(Owner());
    OnLateFrame();
}

void BattlerInfoBar::ShowFoe()
{
    const bool isPossessed = static_cast<const GameEnemy&>(*battler).enemyData().mutantFlag;
    auto& foe = Bind<Figure>(Owner(), "影人");
    foe.Dress(battler->Look());
    foe.tint = isPossessed ? EventLook::possessedTint : Color{};
    const Rect face = foe.Face();
    const float scale = Bind<Box>(Owner(), "敌人").Size().x / face.width;
    foe.Owner().scale = {scale, scale};
    foe.Owner().position = face.Centre() * -scale;
}

void BattlerInfoBar::OnLateFrame()
{
    // In the formation step the party's list lies along the bottom.
    static constexpr std::array inBattle{Vec2{1, 0}, Vec2{1, 1}, Vec2{0, 0}},
        before{Vec2{1, 1}, Vec2{1, 0.3f}, Vec2{0.55f, 1}};
    const auto& places = battle.battleStart ? inBattle : before;
    const auto hidden = [this](Vec2 there)
    {
        return HiddenAt(there);
    };
    if (!battler)
        return;
    const Vec2 best = std::ranges::min(places, {}, hidden);
    if (std::ranges::count(places, place) == 0 || hidden(best) < hidden(place))
        KeepTo(best);
}

void BattlerInfoBar::KeepTo(Vec2 place_)
{
    place = place_;
    Box& box = Owner().Get<Box>();
    box.SetPivot(place);
    box.Tie({.least = place, .most = place, .offset = OffsetAt(place)});
}

int BattlerInfoBar::HiddenAt(Vec2 there) const
{
    const Vec2 view = Owner().Parent()->Get<Box>().Size(), size = Owner().Get<Box>().Size();
    const Vec2 room{view.x - size.x, view.y - size.y};
    const Vec2 corner = OffsetAt(there) + Vec2{there.x * room.x, there.y * room.y} - view * 0.5f;
    const Rect own{corner.x, corner.y, size.x, size.y};
    int hidden = 0;
    const auto look = [&](const GameBattler& unit)
    {
        if (!unit.animator || !unit.animator->Owner().Active())
            return;
        const BattlerFigure& figure = BattlerFigure::Of(unit);
        const Vec2 feet = CommonTools::WorldToCanvasPosition(figure.Owner().position);
        const Vec2 top = CommonTools::WorldToCanvasPosition(figure.Top());
        constexpr float half = 90;
        constexpr int everybody = 100;
        if (!own.Overlap({feet.x - half, feet.y, 2 * half, top.y - feet.y}).Empty())
            hidden += &unit == battler.Get() ? everybody : 1;
    };
    for (const GameActor* actor : battle.actorList)
        look(*actor);
    for (const auto& enemy : battle.enemyList)
        look(*enemy);
    return hidden;
}
