#include "battle/BattleCrtl.h"

#include "Log.h"
#include "Object.h"
#include "battle/BattleManager.h"
#include "battle/Settlement.h"
#include "config/names/EventTriggerResult.h"
#include "foundation/Once.h"
#include "model/GameActor.h"

// The fallen leave the field, and the battle ends.

// `next` comes when the last of the dead has faded, at once if there is none. If a side is gone, the battle
// ends instead.
void BattleCrtl::checkBattlerIsDead(Action<> next)
{
    const Action<> oneLess = WhileItLasts(
        [this, next = std::move(next)]
        {
            if (--fading == 0 && !CheckBattleEnd())
                next();
        });
    // `fading` counts this loop too, so that the turn can't go on before everybody has been looked at.
    fading++;
    for (GameBattler* battler : aliveBattlerList())
        if (battler->IsDead())
        {
            fading++;
            DealWithDeadBattler(*battler, oneLess);
        }
    oneLess();
}

void BattleCrtl::DealWithDeadBattler(GameBattler& battler, Action<> gone)
{
    Vacate(battler);
    std::erase(aliveActorList, &battler);
    std::erase(aliveEnemyList, &battler);
    UpdateHalo(battler);

    const Once<> faded(WhileItLasts(
        [this, &battler, gone = std::move(gone)]
        {
            if (battler.animator)
                battler.animator->Owner().SetActive(false);
            battlerFell.Call(battler);
            gone();
        }));
    if (battler.animator)
        battler.animator->SetDead(faded);
}

bool BattleCrtl::PartyHasFallen() const
{
    return battleStart && !battleEnd && aliveActorList.empty() &&
           !std::ranges::all_of(aliveEnemyList, &GameBattler::IsDead);
}

// Both sides gone at once is a victory.
bool BattleCrtl::CheckBattleEnd()
{
    if (!aliveActorList.empty() && !aliveEnemyList.empty())
        return false;
    for (GameBattler* battler : aliveBattlerList())
        battler->NotifySkills(&SkillHooks::BattlerWillEndNotify, *battler);
    Decide(aliveEnemyList.empty() ? EventTriggerResult::BattleVictory : EventTriggerResult::BattleFail);
    return true;
}

void BattleCrtl::Decide(EventTriggerResult result)
{
    stage::Log::Debug(result == EventTriggerResult::BattleVictory ? "战斗胜利" : "战斗失败");
    battleEnd = true;
    ai.Stop();
    DeselectBattler();
    decided.Call(result);
    BattleManager::BattleEnd(*this, result);
}

void BattleCrtl::Escape()
{
    if (battleEnd || (battleStart && std::ranges::all_of(aliveEnemyList, &GameBattler::IsDead)))
        return;
    lifeGivenUp = Settlement(*this).PartyLife();
    for (GameActor* actor : actorList)
        actor->SetHp(0);
    aliveActorList.clear();
    if (battleStart)
    {
        CheckBattleEnd();
        return;
    }
    // The statistics of their last battle must not be counted again.
    for (GameActor* actor : actorList)
        actor->combatStatistics = {};
    Decide(EventTriggerResult::BattleFail);
}
