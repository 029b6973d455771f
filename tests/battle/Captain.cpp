#include "battle/Captain.h"

#include "Driver.h"
#include "battle/ActionSearch.h"
#include "battle/BattleCrtl.h"
#include "model/GameActor.h"

#include <algorithm>

// How much attack an action takes from the foes. Healing and boons get a value on the same scale.
static double Promise(const GameActor& fighter, const OptimalAction& action)
{
    constexpr double healing = 300, boon = 60;
    constexpr float well = 0.6f;
    double sum = 0;
    for (const GameBattler* target : action.targetList)
        switch (action.skill->skillData->effectType)
        {
        case SkillEffectType::Attack:
            sum += std::min(action.skill->EstimateAttackDamage(fighter, *target) /
                                static_cast<float>(target->GetHp()),
                            1.f) *
                   static_cast<float>(target->GetAtk());
            break;
        case SkillEffectType::Recover:
            sum += healing * std::max(well - target->GetHpRate(), 0.f);
            break;
        case SkillEffectType::Gain:
            sum += boon;
        }
    return sum;
}

static bool IsReady(const GameActor* fighter)
{
    return (fighter->actionState == ActionState::Standby ||
            fighter->actionState == ActionState::WaitForCmd) &&
           fighter->CanAct() && fighter->Controllable();
}

void Captain::Support(BattleCrtl& battle) const
{
    for (GameActor* fighter : battle.aliveActorList)
    {
        if (!IsReady(fighter))
            continue;
        if (const auto medicine = treats(*fighter, false))
        {
            battle.SelectBattler(*fighter);
            return Take(battle, medicine);
        }
        if (const auto talisman = treats(*fighter, true);
            talisman && PasteOnTheWay(battle, *fighter, talisman))
            return;
    }
    BattleCrtl::AutoBattle() = true;
    battle.AutoBattleSwitch();
}

// False if there is a foe to strike instead.
bool Captain::PasteOnTheWay(BattleCrtl& battle, GameActor& fighter,
                            const std::shared_ptr<GameItem>& item) const
{
    battle.SelectBattler(fighter);
    const ActionSearch search = LookAround(battle, fighter);
    const auto strikes = [](const OptimalAction& action)
    {
        return action.skill->skillData->effectType == SkillEffectType::Attack;
    };
    if (std::ranges::any_of(search.optimalActionList, strikes))
        return false;
    WalkTo(battle, search.Approach());
    Take(battle, item);
    return true;
}

ActionSearch Captain::LookAround(BattleCrtl& battle, GameActor& fighter) const
{
    ActionSearch search(battle, fighter, battle.moveSquareList);
    const stage::RoutineRun looking = battle.Owner().Run(search.Run());
    while (looking.Running())
        driver.Frames(1);
    return search;
}

void Captain::Lead(BattleCrtl& battle) const
{
    constexpr std::size_t crowd = 3; // too good a chance to miss
    const auto next = std::ranges::find_if(battle.aliveActorList, IsReady);
    if (next == battle.aliveActorList.end())
        return battle.EndBattlersAction();
    GameActor& fighter = **next;
    if (battle.selectBattler != &fighter)
        battle.SelectBattler(fighter);
    if (const auto medicine = treats(fighter, false))
        return Take(battle, medicine);

    const ActionSearch search = LookAround(battle, fighter);
    const auto promise = [&](const OptimalAction& action)
    {
        return Promise(fighter, action);
    };
    const auto best = std::ranges::max_element(search.optimalActionList, {}, promise);
    const bool isOfUse = best != search.optimalActionList.end() && promise(*best) > 0;
    if (isOfUse && best->targetList.size() >= crowd)
        return Act(battle, *best);
    if (const auto talisman = treats(fighter, true))
        return Take(battle, talisman);
    if (isOfUse)
        return Act(battle, *best);
    WalkTo(battle, search.Approach());
    battle.ChooseEnd();
}

void Captain::Take(BattleCrtl& battle, const std::shared_ptr<GameItem>& item) const
{
    battle.ChooseItem(item);
    battle.OnClick(battle.selectBattler->currentPos);
}

void Captain::Act(BattleCrtl& battle, const OptimalAction& action) const
{
    WalkTo(battle, action.moveSquare);
    battle.ChooseSkill(action.skill);
    battle.OnClick(action.selectSquare);
    if (battle.TakesCommands())
        battle.ChooseEnd();
}

void Captain::WalkTo(BattleCrtl& battle, GridPos cell) const
{
    if (cell == battle.selectBattler->currentPos)
        return;
    battle.OnClick(cell);
    driver.WaitFor([&] { return battle.TakesCommands(); });
}
