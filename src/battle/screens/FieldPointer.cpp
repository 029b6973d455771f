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
using Part = BattlerFigure::Part;

// Pointing

GameBattler* FieldPointer::BodyAt(Vec2 point) const
{
    GameBattler* foremost = nullptr;
    const auto rank = [&](const GameBattler& unit)
    {
        return std::pair(BattlerFigure::Of(unit).PartAt(point) != Part::Head, unit.animator->GetPosition().z);
    };
    const auto consider = [&](GameBattler& unit)
    {
        if (unit.animator && BattlerFigure::Of(unit).PartAt(point) != Part::None &&
            (!foremost || rank(unit) < rank(*foremost)))
            foremost = &unit;
    };
    for (GameActor* actor : battle.actorList)
        consider(*actor);
    for (const auto& enemy : battle.enemyList)
        consider(*enemy);
    return foremost;
}

std::optional<GridPos> FieldPointer::CellFor(const GameBattler& unit) const
{
    if (!battle.selectSkill)
        return unit.currentPos;
    std::optional<GridPos> nearest;
    const auto distance = [&](GridPos cell)
    {
        return BattleField::GetTilemapDistance(cell, unit.currentPos);
    };
    for (const GridPos cell : battle.castingSquareList)
        if ((!nearest || distance(cell) < distance(*nearest)) &&
            std::ranges::count(battle.HitIfAimedAt(cell), &unit) > 0)
            nearest = cell;
    // Whoever is out of reach is meant all the same, and not the cell that their body covers. So the click
    // does nothing.
    const bool isForThem =
        !battle.GetSkillTargetList(*battle.selectBattler, *battle.selectSkill, {unit.currentPos}).empty();
    return nearest || !isForThem ? nearest : unit.currentPos;
}

const GameBattler* FieldPointer::HiderOf(GridPos landing) const
{
    if (!battle.selectSkill || !battle.selectSkill->skillData->targetCanEmpty ||
        std::ranges::count(battle.castingSquareList, landing) == 0)
        return nullptr;
    const Vec2 middle = BattleField::GetPosWithTilemapLocation(landing);
    for (const Vec2 edge : {Vec2{0.4f, 0}, Vec2{-0.4f, 0}, Vec2{0, 0.2f}, Vec2{0, -0.2f}})
        if (!BodyAt(middle + edge))
            return nullptr;
    const GameBattler* hider = BodyAt(middle);
    return hider && CellFor(*hider) == hider->currentPos ? hider : nullptr;
}

GridPos FieldPointer::MeantCell() const
{
    const Vec2 point = camera.ToWorld(Input::Pointer());
    const GridPos cell = BattleField::GetPosInTilemap(point);
    const GameBattler* body = BodyAt(point);
    if (body && body == HiderOf(cell) && BattlerFigure::Of(*body).PartAt(point) != Part::Head)
        return cell;
    const GameBattler* meant = body ? body : battle.GetBattler(cell);
    return meant ? CellFor(*meant).value_or(cell) : cell;
}

void FieldPointer::OnFrame()
{
    const bool points = !Pans() && Pointer::IsOver(*this) && battle.TakesCommands();
    squares.pointed = points ? MeantCell() : formation.DropCell();
    if (!Pans())
        battle.mouseMove(squares.pointed);
    for (const GridPos cell : battle.castingSquareList)
        if (const GameBattler* hider = HiderOf(cell))
            BattlerFigure::Of(*hider).GiveWay();
    if (!battle.battleStart && !formation.isDragging() && Pointer::IsOver(*this))
        LookAtFoe();
}

// Shows the foe under the pointer in the formation step. The panel stays, so that the pointer can move on to
// it, and closes when the pointer is over a companion.
void FieldPointer::LookAtFoe()
{
    GameBattler* body = BodyAt(camera.ToWorld(Input::Pointer()));
    if (body && body->IsActor())
        battle.DeselectBattler();
    else if (body && body != battle.selectBattler)
        battle.SelectBattler(*body);
}

void FieldPointer::OnClick(int button)
{
    if (Pans())
        return;
    if (button == 0)
        battle.OnClick(MeantCell());
    else
        battle.OnClickRight();
}

bool FieldPointer::OnWheel(float steps)
{
    if (!Pans() && !formation.isDragging())
        camera.Zoom(steps);
    return true;
}

// Dragging

bool FieldPointer::Pans() const
{
    return Pointer::Drags(*this) && !formation.isDragging();
}

// People take a figure by its body, which is higher than its cell.
void FieldPointer::LiftAt(Vec2 point)
{
    const auto below = [&](float distance)
    {
        return battle.GetBattler(BattleField::GetPosInTilemap(point - Vec2{0, distance}));
    };
    for (GameBattler* unit : {BodyAt(point), below(0.15f), below(0.35f), below(0)})
        if (auto* actor = dynamic_cast<GameActor*>(unit))
            return formation.Lift(*actor, point);
}

bool FieldPointer::OnDragBegin()
{
    if (camera.CameraIsFollowing() && !battle.UICanTouch())
        return false;
    camera.CameraFollow(nullptr);
    const Vec2 pressed = Canvas::ToWindow(Canvas::FromWindow(Input::Pointer()) - Pointer::SincePress());
    if (!battle.battleStart && !battle.battleEnd)
        LiftAt(camera.ToWorld(pressed));
    return true;
}

void FieldPointer::OnDrag(Vec2 moved)
{
    if (Pans() && !camera.CameraIsFollowing())
        camera.Pan(moved);
}

void FieldPointer::OnDragEnd()
{
    formation.DragActorEnd();
}
