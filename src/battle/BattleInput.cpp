#include "battle/BattleCrtl.h"

#include "foundation/views/ToastManager.h"
#include "model/GameActor.h"

#include <algorithm>

// What the player asks for, turned into the commands that the computer gives too.

static bool Holds(const std::vector<GridPos>& cells, std::optional<GridPos> cell)
{
    return std::ranges::find(cells, cell) != cells.end();
}

bool BattleCrtl::UICanTouch() const
{
    return isActorRound && !battleEnd && !AutoBattle();
}

bool BattleCrtl::TakesCommands() const
{
    return UICanTouch() && fading == 0 && !ai.Leads() && !SelectionIs(ActionState::Moving) &&
           !SelectionIs(ActionState::InAction);
}

bool BattleCrtl::AwaitsOrder() const
{
    return TakesCommands() && SelectionIs(ActionState::WaitForCmd);
}

// The pointer

void BattleCrtl::mouseMove(std::optional<GridPos> cell)
{
    if (!AwaitsOrder())
        return;
    if (!Holds(selectSkill ? castingSquareList : moveSquareList, cell))
        cell.reset();
    if (cell == targetSquare)
        return;
    targetSquare = cell;
    targetSquareList.clear();
    if (selectSkill && cell)
        targetSquareList =
            selectSkill->skillData->GetTargetScope(selectBattler, selectBattler->currentPos, *cell);
}

void BattleCrtl::OnClick(GridPos cell)
{
    if (!TakesCommands())
        return;
    mouseMove(cell);
    if (selectSkill)
        Confirm();
    else if (GameBattler* there = GetBattler(cell))
        SelectBattler(*there);
    else if (targetSquare)
        MakeSelectActorMove(cell);
    else
        DeselectBattler();
}

void BattleCrtl::Confirm()
{
    if (targetSquareList.empty())
        return;
    if (selectSkill->skillData->targetCanEmpty ||
        !GetSkillTargetList(*selectBattler, *selectSkill, targetSquareList).empty())
        ProcessAction(*selectBattler, selectSkill, *targetSquare);
}

void BattleCrtl::OnClickRight()
{
    onArrival = nullptr;
    if (!TakesCommands() || !selectBattler || SelectionIs(ActionState::Standby))
        return;
    if (selectSkill)
        ShowReach();
    else if (SelectionIs(ActionState::WaitForCmd) && !selectBattler->IsOnRoundStartPos())
        SelectBattlerMoveToCurrentPos();
    else
        DeselectBattler();
}

void BattleCrtl::SelectNext()
{
    if (TakesCommands())
        AutoSelectNextActor(selectBattler);
}

// The operation bar

void BattleCrtl::Order(Action<> order)
{
    if (SelectionIs(ActionState::Moving) && !ai.Leads())
        onArrival = std::move(order);
    else
        order();
}

void BattleCrtl::ChooseSkill(const GameSkillPtr& skill)
{
    if (AwaitsOrder() && selectBattler->CheckSkillCanUse(*skill, true))
        Aim(skill, nullptr);
}

void BattleCrtl::ChooseItem(const GameItemPtr& item)
{
    if (!AwaitsOrder() || !selectBattler->CheckItemCanUse(*item, true))
        return;
    const auto skills = item->GetAllSkillList();
    const auto active =
        std::ranges::find_if(skills, [](const GameSkillPtr& skill) { return skill->skillData->isActive; });
    if (active != skills.end())
        Aim(*active, item);
}

void BattleCrtl::Aim(GameSkillPtr skill, GameItemPtr item)
{
    if (!selectBattler->Controllable())
    {
        ToastManager::ShowToast("当前角色不可控！");
        return;
    }
    ClearChoice();
    selectSkill = std::move(skill);
    selectItem = std::move(item);
    const SkillData& art = *selectSkill->skillData;
    castingSquareList = art.GetCastingScope(selectBattler->currentPos, selectBattler);
    // A skill that lands its caster on the aimed cell can be aimed only where they can stand.
    if (art.targetSquareType == TargetSquareType::Space)
        std::erase_if(castingSquareList, [&](GridPos cell) { return !PosCanMoveOn(cell); });
}

void BattleCrtl::ChooseEnd()
{
    if (!AwaitsOrder())
        return;
    if (selectBattler->Controllable())
        MakeActionFinish();
    else
        ai.startAction(*selectBattler);
}

void BattleCrtl::EndBattlersAction()
{
    if (!UICanTouch())
        return;
    if (!TakesCommands())
    {
        ToastManager::ShowToast("当前角色正在行动中……");
        return;
    }
    DeselectBattler();
    for (GameActor* actor : aliveActorList)
        if (actor->Controllable())
            actor->ActionFinish();
    MakeActionFinish();
}
