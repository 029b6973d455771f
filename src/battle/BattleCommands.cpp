#include "battle/BattleCrtl.h"

#include "battle/BattleGrid.h"

#include <algorithm>

// Selecting and walking, for player and computer alike.

// In the scene's units a second, at the plain battle speed. A step is 0.56 of them.
static constexpr float moveSpeed = 4.5f;

bool BattleCrtl::SelectionIs(ActionState state) const
{
    return selectBattler && selectBattler->actionState == state;
}

void BattleCrtl::SelectBattler(GameBattler& battler)
{
    if (selectBattler != &battler)
        DeselectBattler();
    selectBattler = &battler;

    if (battler.IsEnemy())
        ShowReach();
    else if (SelectionIs(ActionState::Finish))
        ShowMoveScope({{battler.currentPos}});
    else if (SelectionIs(ActionState::Standby))
    {
        battler.actionState = ActionState::WaitForCmd;
        ShowReach();
    }
    ShowBar(battler.IsActor() && SelectionIs(ActionState::WaitForCmd) ? Bar::Operation : Bar::Info);
}

void BattleCrtl::DeselectBattler()
{
    onArrival = nullptr;
    if (!selectBattler)
        return;
    if (SelectionIs(ActionState::Moving))
        GetBattlerAnimator(*selectBattler).Walk({}, moveSpeed, {});
    if (SelectionIs(ActionState::WaitForCmd) || SelectionIs(ActionState::Moving))
    {
        selectBattler->actionState = ActionState::Standby;
        SelectBattlerMoveToCurrentPos();
    }
    selectBattler = nullptr;
    ClearChoice();
    ShowBar(Bar::None);
}

void BattleCrtl::SelectBattlerMoveToCurrentPos()
{
    SetBattlerTilemapPos(*selectBattler, selectBattler->roundStartPos);
    selectBattler->moved = false;
}

std::vector<GameBattler*> BattleCrtl::GetSkillTargetList(const GameBattler& caster, const GameSkill& skill,
                                                         const std::vector<GridPos>& cells) const
{
    const TargetType whom = skill.GetTargetType(&caster);
    std::vector<GameBattler*> targets;
    for (const GridPos cell : cells)
        if (GameBattler* there = GetBattler(cell); there && caster.CheckCanEffectBattler(whom, *there))
            targets.push_back(there);
    return targets;
}

std::vector<GameBattler*> BattleCrtl::HitIfAimedAt(GridPos cell) const
{
    const SkillData& skill = *selectSkill->skillData;
    return GetSkillTargetList(*selectBattler, *selectSkill,
                              skill.GetTargetScope(selectBattler, selectBattler->currentPos, cell));
}

// What shows

void BattleCrtl::ShowBar(Bar bar)
{
    shownBar = bar;
    barChanged.Call();
}

// A companion who is out of control moves only when the computer leads them.
void BattleCrtl::ShowReach()
{
    const GameBattler& battler = *selectBattler;
    const bool isLed = battler.IsEnemy() || battler.Controllable() || ai.Leads();
    if (isLed && battler.CanMove() && battler.CanAct())
        ShowMoveScope(BattlePath::GetMoveScope(battler, *this));
    else
        ShowMoveScope({{battler.roundStartPos}});
}

void BattleCrtl::ShowMoveScope(BattlePath::Scope scope)
{
    ClearChoice();
    moveGridList = std::move(scope);
    for (const BattlePath::Node& node : moveGridList)
        if (PosCanMoveOn(node.pos) || GetBattler(node.pos) == selectBattler)
            moveSquareList.push_back(node.pos);
}

void BattleCrtl::ClearChoice()
{
    selectSkill = nullptr;
    selectItem = nullptr;
    moveGridList.clear();
    moveSquareList.clear();
    castingSquareList.clear();
    targetSquareList.clear();
    targetSquare.reset();
}

std::map<GridPos, BattleCrtl::Highlight> BattleCrtl::GetHighlights() const
{
    std::map<GridPos, Highlight> highlights;
    const auto paint = [&](const std::vector<GridPos>& cells, Highlight highlight)
    {
        for (const GridPos cell : cells)
            if (PosPassable(cell))
                highlights[cell] = highlight;
    };
    if (!battleStart)
        for (const auto& marker : battleGrid->actorPositions)
            highlights[marker.cell] = Highlight::Place;
    paint(moveSquareList, Highlight::Move);
    paint(castingSquareList, Highlight::TargetScope);
    paint(targetSquareList, Highlight::Target);
    if (targetSquare && !selectSkill)
        highlights[*targetSquare] = Highlight::Target;
    return highlights;
}

// Walking

void BattleCrtl::MakeSelectActorMove(GridPos cell)
{
    if (SelectionIs(ActionState::Moving) || std::ranges::find(moveSquareList, cell) == moveSquareList.end())
        return;
    BattlePath::Path path = selectBattler->IsOnRoundStartPos()
                                ? BattlePath::GetMovePath(moveGridList, cell)
                                : BattlePath::findPath(selectBattler->currentPos, cell, moveGridList);
    if (path.empty())
        return;
    // The walker keeps its old square until it arrives.
    selectBattler->actionState = ActionState::Moving;
    GetBattlerAnimator(*selectBattler).Walk(std::move(path), moveSpeed, [this, cell] { Arrive(cell); });
}

void BattleCrtl::Arrive(GridPos cell)
{
    GameBattler& walker = *selectBattler;
    SetBattlerTilemapPos(walker, cell);
    walker.actionState = ActionState::WaitForCmd;
    walker.moved = !walker.IsOnRoundStartPos();
    if (!ai.Leads())
        return Run(std::exchange(onArrival, nullptr));
    // Auto battle may have been switched off on the way.
    if (UICanTouch() && walker.Controllable())
        ai.Stop();
    else
        ai.ProcessOptimalAction();
}
