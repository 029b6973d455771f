#include "battle/screens/FieldPointer.h"

#include "Canvas.h"
#include "Input.h"
#include "Pointer.h"
#include "battle/screens/BattleCamera.h"
#include "battle/screens/BattleSquares.h"
#include "battle/screens/BattlerFigure.h"
#include "battle/screens/EmbattleManager.h"
#include "model/GameActor.h"

using namespace stage;

// Pointing

GameBattler* FieldPointer::BodyAt(Vec2 point) const
{
    GameBattler* foremost = nullptr;
    const auto consider = [&](GameBattler& unit)
    {
        if (unit.animator && BattlerFigure::Of(unit).Covers(point) &&
            (!foremost || unit.animator->GetPosition().z < foremost->animator->GetPosition().z))
            foremost = &unit;
    };
    for (GameActor* actor : battle.actorList)
        consider(*actor);
    for (const auto& enemy : battle.enemyList)
        consider(*enemy);
    return foremost;
}

bool FieldPointer::IsOfUse(GridPos cell) const
{
    const GameBattler* selected = battle.selectBattler;
    if (const GameSkillPtr& skill = battle.selectSkill)
        return std::ranges::count(battle.castingSquareList, cell) > 0 &&
               (skill->skillData->IsScopeSkill() || skill->skillData->targetCanEmpty ||
                !battle.GetSkillTargetList(*selected, *skill, {cell}).empty());
    const bool walks = selected && selected->actionState == ActionState::WaitForCmd;
    return battle.GetBattler(cell) || (walks && std::ranges::count(battle.moveSquareList, cell) > 0);
}

GridPos FieldPointer::MeantCell() const
{
    const Vec2 point = camera.ToWorld(Input::Pointer());
    const GridPos cell = BattleField::GetPosInTilemap(point);
    const bool isForItself = IsOfUse(cell) && !battle.GetBattler(cell);
    const GameBattler* body = isForItself ? nullptr : BodyAt(point);
    return body && IsOfUse(body->currentPos) ? body->currentPos : cell;
}

void FieldPointer::OnFrame()
{
    const bool points = !panning && Pointer::IsOver(*this) && battle.TakesCommands();
    squares.pointed = points ? MeantCell() : formation.DropCell();
    if (!panning)
        battle.mouseMove(squares.pointed);
}

void FieldPointer::OnClick(int button)
{
    if (panning)
        return;
    if (button == 0)
        battle.OnClick(MeantCell());
    else
        battle.OnClickRight();
}

bool FieldPointer::OnWheel(float steps)
{
    if (!panning && !formation.isDragging())
        camera.Zoom(steps);
    return true;
}

// Dragging

// People take a figure by its body, which is higher than its cell.
bool FieldPointer::LiftAt(Vec2 point)
{
    const auto below = [&](float distance)
    {
        return battle.GetBattler(BattleField::GetPosInTilemap(point - Vec2{0, distance}));
    };
    for (GameBattler* unit : {below(0.15f), below(0.35f), below(0), BodyAt(point)})
        if (auto* actor = dynamic_cast<GameActor*>(unit))
        {
            formation.Lift(*actor, point);
            return true;
        }
    return false;
}

bool FieldPointer::OnDragBegin()
{
    if (camera.CameraIsFollowing() && !battle.UICanTouch())
        return false;
    camera.CameraFollow(nullptr);
    const Vec2 pressed = Canvas::ToWindow(Canvas::FromWindow(Input::Pointer()) - Pointer::SincePress());
    panning = battle.battleStart || battle.battleEnd || !LiftAt(camera.ToWorld(pressed));
    return true;
}

void FieldPointer::OnDrag(Vec2 moved)
{
    if (panning && !camera.CameraIsFollowing())
        camera.Pan(moved);
}

void FieldPointer::OnDragEnd()
{
    panning = false;
    formation.DragActorEnd();
}
