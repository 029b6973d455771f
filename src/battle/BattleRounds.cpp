#include "battle/BattleCrtl.h"

#include "dungeon/SecretPlaceData.h"
#include "foundation/Once.h"
#include "model/GameActor.h"
#include "state/GamePartyData.h"
#include "state/PartyBag.h"
#include "state/PartyPlace.h"
#include "state/PartyRecord.h"

#include <algorithm>

// A round is the party's turn and then the enemies'. Within a turn the units act one after the other.

bool& BattleCrtl::AutoBattle()
{
    return GameParty::partyData->autoBattle;
}

std::vector<GameBattler*> BattleCrtl::ActingSide() const
{
    if (isActorRound)
        return {aliveActorList.begin(), aliveActorList.end()};
    return {aliveEnemyList.begin(), aliveEnemyList.end()};
}

static void BeginTurn(GameBattler& battler)
{
    battler.ActionRestart();
    battler.RoundStartRecover();
    battler.RoundStartState();
    battler.UpdateStateRoundBeginOrEnd(true);
    battler.NotifySkills(&SkillHooks::RoundStartNotify, battler);
    battler.AttributeChangeNotify();
}

void BattleCrtl::StartRound()
{
    if (round > 0)
        EndRound();
    else if (const SecretPlaceData* dungeon = GameParty::SecretPlaceData())
        for (const SecretPlaceBuff& buff : dungeon->secretPlaceBuffs)
            buff.BattlerStart(aliveActorList);

    if (isActorRound)
        round++;
    else
        for (GameBattler* battler : aliveBattlerList())
            battler->UpdateSkillCD();
    for (GameBattler* battler : ActingSide())
        BeginTurn(*battler);
    roundStarted.Call();

    checkBattlerIsDead(
        [this]
        {
            if (UICanTouch())
                AutoSelectNextActor(nullptr);
            else
                StartAutoBattle();
        });
}

void BattleCrtl::EndRound()
{
    DeselectBattler();
    for (GameBattler* battler : ActingSide())
    {
        battler->UpdateStateRoundBeginOrEnd(false);
        battler->NotifySkills(&SkillHooks::RoundEndNotify, *battler);
        battler->ActionFinish();
    }
    isActorRound = !isActorRound;
}

// Actions

void BattleCrtl::ProcessAction(GameBattler& battler, GameSkillPtr skill, GridPos aimed)
{
    if (battleEnd)
        return;
    const auto targets = GetSkillTargetList(
        battler, *skill, skill->skillData->GetTargetScope(&battler, battler.currentPos, aimed));
    // This callback keeps the skill and its item alive, and also runs if the cast breaks off.
    const Once<> finished(
        WhileItLasts([this, &battler, skill, item = selectItem] { FinishAction(battler, item); }));
    ClearChoice();
    battler.actionState = ActionState::InAction;
    castBegan.Call(battler, *skill);
    battler.UseSkill(*skill, targets, &GetSquare(aimed), finished);
}

void BattleCrtl::FinishAction(GameBattler& battler, const GameItemPtr& item)
{
    if (item)
        GameParty::LoseItem(item->itemIndex, 1);
    battler.acted = true;
    barChanged.Call();
    for (GameBattler* anybody : aliveBattlerList())
        anybody->roundStartPos = anybody->currentPos;
    if (!battler.ActionFinishAfterAct() && battler.IsAlive())
        battler.actionState = ActionState::Standby;
    MakeActionFinish();
}

// Passing the turn on

void BattleCrtl::MakeActionFinish()
{
    if (battleEnd)
        return;
    ClearChoice();
    checkBattlerIsDead([this] { HandOver(); });
}

void BattleCrtl::HandOver()
{
    GameBattler* previous = selectBattler;
    const bool goesOn = previous && previous->actionState == ActionState::Standby;
    if (previous)
        previous->roundStartPos = previous->currentPos;
    if (previous && !goesOn)
        previous->ActionFinish();

    GameBattler* next = goesOn ? previous : NextToAct();
    if (!next)
        StartRound();
    else if (UICanTouch() && next->Controllable())
    {
        cameraFollows.Call(next);
        SelectBattler(*next);
    }
    else
        ai.startAction(*next);
}

// Companions who are out of control come last.
GameBattler* BattleCrtl::NextToAct() const
{
    auto waiting = ActingSide();
    std::erase_if(waiting, [](const GameBattler* battler)
                  { return battler->actionState == ActionState::Finish || !battler->CanAct(); });
    if (waiting.empty())
        return nullptr;
    const auto obedient = std::ranges::find_if(waiting, &GameBattler::Controllable);
    return isActorRound && obedient != waiting.end() ? *obedient : waiting.front();
}

void BattleCrtl::AutoSelectNextActor(const GameBattler* previous)
{
    auto waiting = ActingSide();
    if (const auto last = std::ranges::find(waiting, previous); last != waiting.end())
        std::ranges::rotate(waiting, last + 1);
    std::erase_if(waiting,
                  [](const GameBattler* actor) { return actor->actionState != ActionState::Standby; });
    if (waiting.empty())
        return;
    const auto ready = std::ranges::find_if(waiting, [](const GameBattler* actor)
                                            { return actor->CanAct() && actor->Controllable(); });
    GameBattler* next = ready != waiting.end() ? *ready : waiting.front();
    SelectBattler(*next);
    cameraFollows.Call(next);
}

void BattleCrtl::StartAutoBattle()
{
    for (GameBattler* battler : ActingSide())
        if (battler->actionState != ActionState::Finish)
        {
            ai.startAction(*battler);
            return;
        }
}

bool BattleCrtl::AutoBattleSwitch()
{
    if (!isActorRound)
        return true;
    if (!AutoBattle())
        cameraFollows.Call(nullptr);
    else if (fading > 0 || SelectionIs(ActionState::InAction))
        return false;
    else
        StartAutoBattle();
    return true;
}
